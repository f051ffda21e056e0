/*
 * Gives tests their tables and a bare match: texts are looked up by asset name alone, with nullopt
 * for a missing one, and the match runs Init() when created but does nothing on start.
 */
#pragma once

#include <map>
#include <optional>
#include <string>

#include "games/run/match/run_manager.h"
#include "tables/table_source.h"

namespace client {

struct RunTables : TableSource {
  std::optional<std::string> LoadBundleText(const std::string&, const std::string& strAsset) override {
    const auto found = texts.find(strAsset);
    return found == texts.end() ? std::nullopt : std::optional(found->second);
  }
  std::map<std::string, std::string> texts;
};

// Its runners are the test's.
struct RunTestMatch : RunManager {
  void onCreate() override { Init(); }
  void onStart() override {}
  static void describe(engine::Description&) {}
};

}  // namespace client
