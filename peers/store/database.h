#pragma once

#include <concepts>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace peers {

class Database;

struct DatabaseError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Bytes that are no text.
struct Blob {
  std::string_view bytes;
};

// An SQL statement on its way through its rows. Columns count from 0.
class Statement {
 public:
  bool next();  // to the first row, or the next; false when there are no more

  int columnCount() const;
  std::string_view columnName(int column) const;
  std::string_view columnType(int column) const;  // as the table declares it; empty for computed ones
  bool isNull(int column) const;
  bool isNumber(int column) const;

  // What is null reads as 0 or an empty text.
  template <class T>
  T get(int column) const {
    if constexpr (std::same_as<T, std::string>) {
      return std::string(text(column));
    } else if constexpr (std::floating_point<T>) {
      return static_cast<T>(decimal(column));
    } else {
      return static_cast<T>(number(column));
    }
  }
  std::int64_t number(int column) const;
  double decimal(int column) const;
  std::string_view text(int column) const;  // until the next row

  // The whole row.
  template <class... Columns>
  std::tuple<Columns...> row() const {
    return row<Columns...>(std::index_sequence_for<Columns...>());
  }

 private:
  friend class Database;
  struct GiveBack {
    Database* database;
    void operator()(sqlite3_stmt* statement) const;
  };

  Statement(sqlite3_stmt* statement, Database* database) : statement_(statement, GiveBack{database}) {}

  template <class... Columns, std::size_t... Places>
  std::tuple<Columns...> row(std::index_sequence<Places...>) const {
    return {get<Columns>(static_cast<int>(Places))...};
  }

  void bind(int place, std::int64_t value);
  void bind(int place, double value);
  void bind(int place, std::string_view value);
  void bind(int place, Blob value);
  template <class T>
  void bindValue(int place, const T& value) {
    if constexpr (std::integral<T> || std::is_enum_v<T>) {
      bind(place, static_cast<std::int64_t>(value));
    } else if constexpr (std::convertible_to<T, std::string_view>) {
      bind(place, std::string_view(value));
    } else {
      bind(place, value);
    }
  }

  std::unique_ptr<sqlite3_stmt, GiveBack> statement_;
};

// An SQLite database. Values only ever reach a statement through its question marks. What can't be
// done throws a DatabaseError. For one thread.
class Database {
 public:
  explicit Database(const std::string& path);  // ":memory:" leaves no trace
  ~Database();
  Database(const Database&) = delete;
  Database& operator=(const Database&) = delete;

  template <class... Values>
  Statement query(std::string_view sql, const Values&... values) {
    Statement statement = prepare(sql);
    int place = 0;
    (statement.bindValue(++place, values), ...);
    return statement;
  }

  // Gives how many rows were changed.
  template <class... Values>
  int run(std::string_view sql, const Values&... values) {
    query(sql, values...).next();
    return changes();
  }

  // The first row, if there is one: a single value, or a tuple of several.
  template <class... Columns, class... Values>
  auto find(std::string_view sql, const Values&... values) {
    const Statement statement = first(query(sql, values...));
    if constexpr (sizeof...(Columns) == 1) {
      return statement.statement_ ? std::optional(std::get<0>(statement.row<Columns...>())) : std::nullopt;
    } else {
      return statement.statement_ ? std::optional(statement.row<Columns...>()) : std::nullopt;
    }
  }

  template <class... Columns, class... Values>
  std::vector<std::tuple<Columns...>> all(std::string_view sql, const Values&... values) {
    std::vector<std::tuple<Columns...>> rows;
    for (Statement statement = query(sql, values...); statement.next();) rows.push_back(statement.row<Columns...>());
    return rows;
  }

  std::int64_t lastInserted() const;
  std::int64_t changedSoFar() const;       // rows, of all statements
  void runScript(const std::string& sql);  // several statements without values

 private:
  friend class Statement;
  struct Close {
    void operator()(sqlite3* database) const;
  };

  Statement prepare(std::string_view sql);
  static Statement first(Statement statement);  // at its first row; an empty one when there is none
  int changes() const;
  void keep(sqlite3_stmt* statement);

  std::unique_ptr<sqlite3, Close> database_;
  std::multimap<std::string, sqlite3_stmt*, std::less<>> idle_;  // statements that may be used again
};

// Undoes what was done since, unless it is told to keep it. One may stand within another.
class Transaction {
 public:
  explicit Transaction(Database& database) : database_(database) { database_.run("SAVEPOINT step"); }
  ~Transaction();
  Transaction(const Transaction&) = delete;
  Transaction& operator=(const Transaction&) = delete;

  void commit();

 private:
  Database& database_;
  bool open_ = true;
};

}  // namespace peers
