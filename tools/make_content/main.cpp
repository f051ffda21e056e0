#include <iostream>
#include <string_view>

#include "tools/content_maker/content_maker.h"

// make_content SOURCE TARGET: makes all content from the sources in one folder. With --for-thumbnails it makes what
// make_thumbnails needs, whose pictures may still be missing.
int main(int argc, char** argv) {
  const bool forThumbnails = argc == 4 && argv[3] == std::string_view("--for-thumbnails");
  if (argc != 3 && !forThumbnails) {
    std::cerr << "Usage: make_content SOURCE TARGET [--for-thumbnails]\n";
    return 2;
  }
  const auto thumbnails = forThumbnails ? content::Thumbnails::ToBeTaken : content::Thumbnails::Taken;
  std::vector<std::string> faults = content::makeContent(argv[1], argv[2], thumbnails);
  if (faults.empty()) faults = content::checkLinks(argv[2]);
  for (const std::string& fault : faults) std::cerr << fault << "\n";
  return faults.empty() ? 0 : 1;
}
