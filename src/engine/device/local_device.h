#pragma once

#include <string>

#include "engine/device/device.h"
#include "engine/device/game_account.h"
#include "engine/device/local_notices.h"
#include "engine/device/push.h"

// The small services of a phone, for machines that aren't one: they answer as the stage's script says, and note what
// they were asked for.
namespace engine {

class DeviceStage;

class LocalDevice : public Device {
 public:
  explicit LocalDevice(DeviceStage& stage);

  std::string version() const override;
  std::string id() const override;
  int language() const override;
  bool online() const override;
  void openAddress(const std::string& address) override;
  void showNotice(const std::string& text) override;
  void vibrate() override;
  int sleepTimeout() const override { return sleepTimeout_; }
  void setSleepTimeout(int seconds) override { sleepTimeout_ = seconds; }

 private:
  DeviceStage& stage_;
  std::string madeId_;
  // In seconds. It lives here and not in the script, and holds until setSleepTimeout() replaces
  // it.
  int sleepTimeout_ = 60;
};

class LocalPush : public Push {
 public:
  explicit LocalPush(DeviceStage& stage) : stage_(stage) {}

  // Only the token is ever reported; the message callback is dropped.
  void listen(Heard token, Heard message) override;
  void check(std::function<void(bool usable)> done) override;
  void subscribe(const std::string& topic) override;
  void unsubscribe(const std::string& topic) override;

 private:
  DeviceStage& stage_;
};

class LocalAccount : public GameAccount {
 public:
  explicit LocalAccount(DeviceStage& stage) : stage_(stage) {}

  bool signedIn() const override;
  std::string userId() const override;
  // Success is written back into the script's account, which signedIn() and userId() read
  // afterwards.
  void signIn(SignedIn done) override;

 private:
  DeviceStage& stage_;
};

class RecordedNotices : public LocalNotices {
 public:
  explicit RecordedNotices(DeviceStage& stage) : stage_(stage) {}

  // The channel is ignored, and a notice is recorded at once, whatever its time.
  void send(const std::string& channel, const LocalNotice& notice) override;
  void cancel(int id) override;
  void cancelAll() override;

 private:
  DeviceStage& stage_;
};

}  // namespace engine
