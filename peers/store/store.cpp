#include "peers/store/store.h"

#include <chrono>

#include "peers/store/schema.h"
#include "peers/store/seed_accounts.h"

namespace peers {

Store::Store(const std::string& content, const std::string& file) : database(file), tables(content) {
  const auto time = std::chrono::system_clock::now().time_since_epoch();
  random.seed(static_cast<std::uint64_t>(time.count()));
  database.runScript(kSchema);
  if (database.find<int>("SELECT count(*) FROM account") == 0) addSeedAccounts(*this, content);
}

engine::DateTime Store::now() const {
  using std::chrono::milliseconds;
  const auto time = std::chrono::system_clock::now().time_since_epoch();
  const engine::DateTime utc{std::chrono::duration_cast<milliseconds>(time).count()};
  return utc.addSeconds(clockOffset_);
}

}  // namespace peers
