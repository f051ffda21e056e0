#pragma once

#include <string>

#include "engine/core/current.h"

namespace engine {

// The phone or tablet itself. This one knows nothing and does nothing; whoever runs the client puts a better one in
// front, and so for all services in this folder. All of them answer on the main thread.
class Device : public Current<Device> {
 public:
  static constexpr int kEnglish = 10;

  virtual ~Device() = default;

  virtual std::string version() const { return "1.0.0"; }  // of the application
  virtual std::string id() const { return "device"; }      // the same after a new start
  virtual int language() const { return kEnglish; }        // a system number
  virtual bool online() const { return true; }

  virtual void openAddress(const std::string& /*address*/) {}  // in the system's browser
  virtual void showNotice(const std::string& /*text*/) {}      // for a moment, over everything
  virtual void vibrate() {}                                    // once

  // Seconds without a touch until the screen goes dark; below 0: never.
  virtual int sleepTimeout() const { return 0; }
  virtual void setSleepTimeout(int /*seconds*/) {}
};

}  // namespace engine
