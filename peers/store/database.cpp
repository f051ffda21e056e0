/*
 * Wraps SQLite's C interface, so that statements are prepared, given values, stepped through and
 * kept for reuse. Database::prepare takes a statement out of idle_ or compiles a new one, and when
 * the Statement ends, its deleter hands it to keep, which puts it back. A Statement therefore must
 * not outlive its Database. Errors become DatabaseError in check, and Transaction builds on
 * savepoints.
 */
#include "peers/store/database.h"

#include <sqlite3.h>

#include "engine/core/log.h"
#include "engine/core/text.h"

namespace peers {
namespace {

constexpr int kPatience = 5000;  // milliseconds for another process that writes to the same file

void check(int result, sqlite3* database) {
  if (result != SQLITE_OK) throw DatabaseError(sqlite3_errmsg(database));
}

// Texts travel in Base64 in some places.
void base64(sqlite3_context* context, int /*count*/, sqlite3_value** values) {
  const auto* bytes = static_cast<const char*>(sqlite3_value_blob(values[0]));
  const auto size = static_cast<std::size_t>(sqlite3_value_bytes(values[0]));
  // SQLITE_TRANSIENT below makes SQLite copy the text, which ends with this function.
  const std::string text = engine::base64Encode({bytes, size});
  sqlite3_result_text(context, text.data(), static_cast<int>(text.size()), SQLITE_TRANSIENT);
}

}  // namespace

// --- statements ---

void Statement::GiveBack::operator()(sqlite3_stmt* statement) const { database->keep(statement); }

bool Statement::next() {
  const int result = sqlite3_step(statement_.get());
  // A step that works answers with ROW or DONE, not OK, so check may see just the other results.
  if (result != SQLITE_ROW && result != SQLITE_DONE) check(result, sqlite3_db_handle(statement_.get()));
  return result == SQLITE_ROW;
}

int Statement::columnCount() const { return sqlite3_column_count(statement_.get()); }
std::string_view Statement::columnName(int column) const { return sqlite3_column_name(statement_.get(), column); }

std::string_view Statement::columnType(int column) const {
  const char* type = sqlite3_column_decltype(statement_.get(), column);
  return type != nullptr ? type : "";
}

// Ask for the type before text() reads the same column: SQLite leaves the type undefined after a
// conversion.
bool Statement::isNull(int column) const { return sqlite3_column_type(statement_.get(), column) == SQLITE_NULL; }
bool Statement::isNumber(int column) const { return sqlite3_column_type(statement_.get(), column) == SQLITE_INTEGER; }
std::int64_t Statement::number(int column) const { return sqlite3_column_int64(statement_.get(), column); }
double Statement::decimal(int column) const { return sqlite3_column_double(statement_.get(), column); }

std::string_view Statement::text(int column) const {
  // For null the pointer is null and the size 0, which makes an empty view.
  const auto* bytes = static_cast<const char*>(sqlite3_column_blob(statement_.get(), column));
  return {bytes, static_cast<std::size_t>(sqlite3_column_bytes(statement_.get(), column))};
}

void Statement::bind(int place, std::int64_t value) {
  check(sqlite3_bind_int64(statement_.get(), place, value), sqlite3_db_handle(statement_.get()));
}
void Statement::bind(int place, double value) {
  check(sqlite3_bind_double(statement_.get(), place, value), sqlite3_db_handle(statement_.get()));
}
void Statement::bind(int place, std::string_view value) {
  const char* text = value.data() != nullptr ? value.data() : "";  // a null pointer would mean null
  // SQLite has to copy the value, since the statement may run after the caller's text is gone.
  check(sqlite3_bind_text(statement_.get(), place, text, static_cast<int>(value.size()), SQLITE_TRANSIENT),
        sqlite3_db_handle(statement_.get()));
}
void Statement::bind(int place, Blob value) {
  check(sqlite3_bind_blob(statement_.get(), place, value.bytes.data(), static_cast<int>(value.bytes.size()),
                          SQLITE_TRANSIENT),
        sqlite3_db_handle(statement_.get()));
}

// --- the database ---

void Database::Close::operator()(sqlite3* database) const { sqlite3_close(database); }

Database::Database(const std::string& path) {
  sqlite3* database = nullptr;
  const int result = sqlite3_open(path.c_str(), &database);
  // SQLite can hand out a connection even when opening fails. Owning it before the check gets it
  // closed, and the error text is read from it.
  database_.reset(database);
  if (result != SQLITE_OK) throw DatabaseError(path + ": " + sqlite3_errmsg(database));
  // Set before the script below, which may itself have to wait for the file. The script turns on
  // foreign keys because SQLite keeps that setting per connection.
  sqlite3_busy_timeout(database, kPatience);
  // An accident may cost the last moments, never the whole file.
  runScript("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA foreign_keys = ON;");
  check(sqlite3_create_function(database, "base64", 1, SQLITE_UTF8 | SQLITE_DETERMINISTIC, nullptr, base64, nullptr,
                                nullptr),
        database);
}

Database::~Database() {
  // These have to go before database_ closes, as sqlite3_close refuses while statements are left.
  for (const auto& [sql, statement] : idle_) sqlite3_finalize(statement);
}

Statement Database::prepare(std::string_view sql) {
  // A statement in use is out of the map, so the same SQL can run twice at once, on two
  // statements.
  if (const auto found = idle_.find(sql); found != idle_.end()) {
    sqlite3_stmt* statement = found->second;
    idle_.erase(found);
    return {statement, this};
  }
  sqlite3_stmt* statement = nullptr;
  check(sqlite3_prepare_v2(database_.get(), sql.data(), static_cast<int>(sql.size()), &statement, nullptr),
        database_.get());
  return {statement, this};
}

void Database::keep(sqlite3_stmt* statement) {
  // The reset ends a query that was left halfway and would hold its read lock. Cleared bindings
  // keep old values from slipping into the next use.
  sqlite3_reset(statement);
  sqlite3_clear_bindings(statement);
  idle_.emplace(sqlite3_sql(statement), statement);
}

Statement Database::first(Statement statement) {
  // Without a row the statement goes back at once, and find sees the null pointer as "nothing".
  if (!statement.next()) statement.statement_.reset();
  return statement;
}

// Counts direct changes of the last writing statement; changedSoFar also includes what triggers
// did, such as the deletes of new_session.
int Database::changes() const { return sqlite3_changes(database_.get()); }
std::int64_t Database::lastInserted() const { return sqlite3_last_insert_rowid(database_.get()); }
std::int64_t Database::changedSoFar() const { return sqlite3_total_changes(database_.get()); }

void Database::runScript(const std::string& sql) {
  check(sqlite3_exec(database_.get(), sql.c_str(), nullptr, nullptr, nullptr), database_.get());
}

// --- transactions ---

Transaction::~Transaction() {
  if (!open_) return;
  try {
    // ROLLBACK TO undoes the changes but leaves the savepoint standing, so RELEASE has to follow.
    // With nested transactions the name means the innermost one.
    database_.run("ROLLBACK TO step");
    database_.run("RELEASE step");
  } catch (const DatabaseError& error) {
    engine::logError(std::string("The store couldn't undo a change: ") + error.what());
  }
}

void Transaction::commit() {
  // If this throws, open_ is still true and the destructor undoes the changes. Within another
  // transaction the changes stay subject to the outer one.
  database_.run("RELEASE step");
  open_ = false;
}

}  // namespace peers
