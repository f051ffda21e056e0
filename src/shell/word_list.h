#pragma once

#include <string>

namespace client {

// The list of words that nobody may write, as it comes from the server. The last good one stays on the device.
class WordList {
 public:
  static void Restore();                        // until the server's has come; on the very first start the client's own
  static bool Take(const std::string& strZip);  // false: it isn't sound, and the one before stays in force
};

}  // namespace client
