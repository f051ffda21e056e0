/*
 * Answers the game's web requests from the store. answer picks the operation by the end of the
 * path, unpacks the body into JSON and passes it to run. There an ordered refusal comes first,
 * then the session, then a reply already given to the same order, and only after these is the
 * operation carried out, inside a transaction. Uploads take another way, through takeFile, with
 * their details in the headers and the file as the body.
 */
#include "peers/web/web_server.h"

#include <utility>

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/data/json.h"
#include "net/web/web_body.h"
#include "peers/web/call.h"
#include "peers/web/operations.h"

namespace peers {
namespace {

using engine::HttpServer;

// Without a result the reply is an empty object.
std::string onlyResult(std::optional<int> result) {
  engine::JsonWriter reply;
  reply.beginObject();
  if (result) reply.member("result", *result);
  return reply.endObject().take();
}

HttpServer::Reply refuse(int status, const HttpServer::Request& request, const std::string& why) {
  engine::logWarning("Web server: " + request.path + " refused: " + why);
  return {status, {}, {}, {}};
}

// Portraits and chat logs are named after those whom they belong to.
bool isFileOf(std::int64_t player, std::string_view name) {
  const std::string idx = std::to_string(player);
  // The slash after the number matters: without it, player 7 would also match the chat logs of
  // player 77.
  return name == "Portrait/" + idx + ".jpg" || name.starts_with("Chat/" + idx + "/");
}

}  // namespace

HttpServer::Reply WebServer::answer(const HttpServer::Request& request) {
  // "/api/abc" gives "abc". In a path without a slash, rfind gives npos, npos + 1 wraps round to
  // 0, and the whole path is the name.
  const std::string_view name = std::string_view(request.path).substr(request.path.rfind('/') + 1);
  if (name == client::packet::FileUpload) return takeFile(request);
  const auto operation = allOperations().find(name);
  if (operation == allOperations().end()) return refuse(404, request, "there is no such operation");
  // Kept for the reply, which follows the request's "enc" header; only the compression is set anew
  // below.
  client::WebBodyForm form{request.header("ori") != "1", request.header("enc") == "1", key_};
  const auto text = client::UnpackWebBody(request.body, form);
  engine::JsonDocument document;
  if (!text || !document.parse(*text) || !document.root().isObject()) {
    return refuse(400, request, text ? "its body is no JSON object" : "its body can't be unpacked");
  }
  form.bCompress = true;  // replies always are
  // A missing or unreadable order becomes 0, for which no answer is stored.
  const auto order = engine::parseInt(request.header("order")).value_or(0);
  const std::string reply = run(*operation->second, document.root(), order);
  return {200, *client::PackWebBody(reply, form), {}, {}};
}

std::string WebServer::run(const Operation& operation, engine::Json asked, std::int64_t order) {
  // Comes before the session test, so an ordered refusal is used up even by a request without a
  // session.
  if (auto refusal = takeRefusal(operation.form.strName)) return std::move(*refusal);
  const std::int64_t player = asked["idx"].asInt64();
  const bool inSession = hasSession(player, asked["session"].asInt64());
  if (operation.form.bSession && !inSession) return onlyResult(result::SessionOver);
  // Without a session the player's number is only a claim. Order 0 finds no stored answer and
  // leaves none, as only orders above 0 are saved.
  if (!inSession) order = 0;
  if (auto reply = answered(player, order)) return std::move(*reply);

  Database& database = store_.database;
  Transaction transaction(database);
  // Compared after the run, to tell whether the operation wrote anything. One that only read can
  // simply be carried out again, so its answer isn't saved.
  const std::int64_t changes = database.changedSoFar();
  Call call(store_, operation.form, asked);
  try {
    operation.run(call);
  } catch (const Refusal& refusal) {
    // Leaves without the commit, so nothing the operation wrote is kept. The refusal isn't saved
    // either, so the same order can be tried again.
    return onlyResult(refusal.result);
  }
  if (order > 0 && database.changedSoFar() != changes) {
    // Saved in the same transaction as the changes it answers for: a repeated order finds both or
    // neither.
    database.run("INSERT INTO answered_order VALUES (?, ?, ?)", player, order, call.finish());
  }
  transaction.commit();
  return call.finish();
}

// An order whose answer was lost is answered again, and not carried out again. Money may have changed since.
std::optional<std::string> WebServer::answered(std::int64_t player, std::int64_t order) {
  // json_replace changes only keys that are there, so a reply that told no coins doesn't gain any.
  return store_.database.find<std::string>(
      "SELECT json_replace(reply, '$.coin', coin, '$.jewel', jewel, '$.heart', heart) "
      "FROM answered_order JOIN account ON idx = owner WHERE owner = ? AND number = ?",
      player, order);
}

// A session number of 0 never counts, nor does an account without a name.
bool WebServer::hasSession(std::int64_t player, std::int64_t session) {
  return store_.database
      .find<int>("SELECT 1 FROM account WHERE idx = ? AND session_seq = ? AND session_seq <> 0 AND name IS NOT NULL",
                 player, session)
      .has_value();
}

std::optional<std::string> WebServer::takeRefusal(std::string_view operation) {
  const auto found = refusals_.find(operation);
  if (found == refusals_.end()) return {};
  // Made before the erase, which ends the life of the entry it reads.
  std::string reply = onlyResult(found->second);
  refusals_.erase(found);
  return reply;
}

// Files lie in the store by their names, so that no name leads anywhere else.
HttpServer::Reply WebServer::takeFile(const HttpServer::Request& request) {
  const std::string_view name = request.header(client::packet::FileUploadName);
  const auto number = [&](std::string_view header) { return engine::parseInt(request.header(header)).value_or(0); };
  // The size told must be that of the body, so a file cut short on its way isn't stored.
  if (name.empty() || number(client::packet::FileUploadSize) != static_cast<std::int64_t>(request.body.size())) {
    return refuse(400, request, "name and size must come with the file");
  }
  const std::int64_t player = number(client::packet::FileUploadUser);
  if (!hasSession(player, number(client::packet::FileUploadSession)) || !isFileOf(player, name)) {
    return refuse(403, request, "the file isn't the player's own");
  }
  // A file sent again under the same name takes the place of the earlier one.
  store_.database.run("INSERT OR REPLACE INTO upload VALUES (?, ?)", name, Blob{request.body});
  return {};
}

}  // namespace peers
