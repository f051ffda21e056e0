#include <iostream>

#include "app/application.h"

int main(int argc, char** argv) {
  std::string fault;
  const auto options = client::parseLaunchOptions({argv + 1, argv + argc}, fault);
  if (!options) {
    std::cerr << fault << "\n";
    return 2;
  }
  client::Application application({.options = *options, .content = CLIENT_CONTENT});
  application.run();
  return 0;
}
