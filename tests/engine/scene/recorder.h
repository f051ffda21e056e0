/*
 * Turns component callbacks into text that tests can compare: Recorder notes its object's name and
 * the callback, and Journal joins the notes.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/world.h"

// Notes the callbacks of all its kind in one list.
struct Journal {
  static inline std::vector<std::string> lines;
  static void note(const engine::Component& component, const char* what) {
    lines.push_back(component.object().name() + " " + what);
  }
  // Empties the list as well, so the next call returns only newer notes. Without notes the result
  // is an empty string.
  static std::string take() {
    std::string all;
    for (const std::string& line : lines) all += (all.empty() ? "" : ", ") + line;
    lines.clear();
    return all;
  }
};

struct Recorder : engine::Component {
  void onCreate() override { Journal::note(*this, "create"); }
  void onEnable() override { Journal::note(*this, "enable"); }
  void onDisable() override { Journal::note(*this, "disable"); }
  void onStart() override { Journal::note(*this, "start"); }
  void onFrame() override { Journal::note(*this, "frame"); }
  void onLate() override { Journal::note(*this, "late"); }
  void onFixedStep() override { Journal::note(*this, "fixed"); }
  void onDestroy() override { Journal::note(*this, "destroy"); }
};
