#include <iostream>

#include "tools/content_maker/content_maker.h"

// make_content SOURCE TARGET: makes all content from the sources in one folder.
int main(int argc, char** argv) {
  if (argc != 3) {
    std::cerr << "Usage: make_content SOURCE TARGET\n";
    return 2;
  }
  std::vector<std::string> faults = content::makeContent(argv[1], argv[2]);
  if (faults.empty()) faults = content::checkLinks(argv[2]);
  for (const std::string& fault : faults) std::cerr << fault << "\n";
  return faults.empty() ? 0 : 1;
}
