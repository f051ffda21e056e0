#include "peers/store/store.h"

#include <chrono>
#include <filesystem>

#include "engine/core/log.h"
#include "engine/data/hash.h"
#include "peers/store/schema.h"
#include "peers/store/seed_accounts.h"

namespace peers {
namespace {

// Tells files apart whose tables were made in another form.
int formNumber() { return std::stoi(engine::contentHash(kSchema).substr(0, 7), nullptr, 16); }

// Makes the tables that are missing.
std::string script(const char* further = "") {
  return std::string("BEGIN;") + kSchema + further + "PRAGMA user_version = " + std::to_string(formNumber()) +
         "; COMMIT;";
}

// All tables of the file are made as they are now; further ones may be missing.
bool hasOwnForm(Database& database) {
  return !database.find<int>(
      "SELECT 1 FROM sqlite_master WHERE name NOT LIKE 'sqlite_%' AND instr(replace(?, 'IF NOT EXISTS ', ''), sql) = 0",
      kSchema);
}

// A file whose tables were made in another form stays as it is, under another name; that of the form before goes on.
const std::string& withoutOldForm(const std::string& file) {
  int form = 0;
  {
    Database database(file);
    if (!database.find<int>("SELECT 1 FROM sqlite_master")) return file;
    form = database.find<int>("PRAGMA user_version").value_or(0);
    if (form == kFormBefore) database.runScript(script(kFromFormBefore));
    if (form == formNumber() || form == kFormBefore || hasOwnForm(database)) return file;
  }
  const std::string aside = file + "." + std::to_string(form);
  std::error_code error;
  std::filesystem::rename(file, aside, error);
  if (error) throw DatabaseError(file + " is of another version: " + error.message());
  engine::logWarning("The accounts in " + file + " are of another version. They are in " + aside + " now.");
  return file;
}

}  // namespace

Store::Store(const std::string& content, const std::string& file) : database(withoutOldForm(file)), tables(content) {
  const auto time = std::chrono::system_clock::now().time_since_epoch();
  random.seed(static_cast<std::uint64_t>(time.count()));
  database.runScript(script());
  if (database.find<int>("SELECT count(*) FROM account") == 0) addSeedAccounts(*this, content);
}

engine::DateTime Store::now() const {
  using std::chrono::milliseconds;
  const auto time = std::chrono::system_clock::now().time_since_epoch();
  const engine::DateTime utc{std::chrono::duration_cast<milliseconds>(time).count()};
  return utc.addSeconds(clockOffset_);
}

}  // namespace peers
