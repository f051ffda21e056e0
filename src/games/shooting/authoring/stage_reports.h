#pragma once

#include <string>

namespace client {

class StageCreator;

// What an author wants to know of a stage as it is laid out.
std::string ReportItems(const StageCreator& kStage);    // how often each is left behind
std::string ReportEnemies(const StageCreator& kStage);  // how many of each come, by difficulty
std::string ReportEnemyIDs(const StageCreator& kStage);
std::string ReportWaveTime(const StageCreator& kStage);  // seconds until its boss

}  // namespace client
