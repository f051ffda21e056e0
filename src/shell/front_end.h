#pragma once

#include "net/socket/socket_front_end.h"
#include "ui/web_front_end.h"

namespace client {

// What the web API needs beyond windows.
class ShellWebFrontEnd : public WindowWebFrontEnd {
 public:
  void LogOut() override;
  void OpenUpdatePage() override;
  bool IsGameServiceUser() override;
  void SetPushOn(bool bOn) override;
};

class ShellSocketFrontEnd : public SocketFrontEnd {
 public:
  void ChangeScene(const std::string& strScene) override;
};

}  // namespace client
