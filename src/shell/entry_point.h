#pragma once

#include "engine/scene/component.h"

namespace client {

// The first thing that runs: makes ready what all scenes need, asks the server for its information and sends clients
// that are too old to the store.
class EntryPoint : public engine::Component {
 public:
  static void OpenUpdatePage();  // and back to the start

  void onCreate() override;
  void onStart() override;

 private:
  engine::Routine Start();
  static void StartCheck();

  inline static bool ms_bSavingChecked = false;  // a warning is enough for the whole run
};

}  // namespace client
