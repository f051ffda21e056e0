#pragma once

#include <string>

namespace client {

// How to reach the servers over the web. Start-up fills it before the first request.
struct URLDefine {
  inline static std::string g_strGameServerDomain;  // the operation's name is put right behind it
  inline static std::string g_strPortraitURL;
  inline static bool g_bEncoding = false;  // encipher bodies
  inline static std::string g_strKey;      // the cipher's key in Base64, which the server has too
  // The archive with the server information, and the one file in it.
  static constexpr const char* m_strCDNInfo = "vexo_mmo_info_android14";
};

// The content that this client was made for; servers know its folders by this number.
struct BundleVersion {
  static constexpr const char* g_strBundleVersion = "112";
};

}  // namespace client
