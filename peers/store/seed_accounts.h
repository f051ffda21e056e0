#pragma once

#include <string>

namespace peers {

class Store;

// The players and quiz questions that a new store begins with. A client plays one of them when its
// device has the account's id: "rich", "poor", "tired", "packed", "climber", "mina" and "theo".
void addSeedAccounts(Store& store, const std::string& content);
void addSeedQuestions(Store& store);
// Who always lives in the village: something to read, and company for those who play alone.
void addNeighbours(Store& store);

}  // namespace peers
