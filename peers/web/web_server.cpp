#include "peers/web/web_server.h"

#include <algorithm>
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

}  // namespace

HttpServer::Reply WebServer::answer(const HttpServer::Request& request) {
  const std::string_view name = std::string_view(request.path).substr(request.path.rfind('/') + 1);
  if (name == client::packet::FileUpload) return takeFile(request);
  const auto operation = allOperations().find(name);
  if (operation == allOperations().end()) return refuse(404, request, "there is no such operation");
  client::WebBodyForm form{request.header("ori") != "1", request.header("enc") == "1", key_};
  const auto text = client::UnpackWebBody(request.body, form);
  engine::JsonDocument document;
  if (!text || !document.parse(*text) || !document.root().isObject()) {
    return refuse(400, request, text ? "its body is no JSON object" : "its body can't be unpacked");
  }
  form.bCompress = true;  // replies always are
  const std::string reply = answerOnce(*operation->second, document.root(), request.header("order"));
  return {200, *client::PackWebBody(reply, form), {}, {}};
}

std::string WebServer::answerOnce(const Operation& operation, engine::Json asked, std::string_view order) {
  constexpr std::size_t kKept = 200;
  if (order.empty() || !operation.form.bSession) return run(operation, asked);
  const std::string name = asked["idx"].write() + " " + asked["session"].write() + " " + std::string(order);
  const auto known = std::find_if(answered_.begin(), answered_.end(), [&](const auto& a) { return a.first == name; });
  if (known != answered_.end()) return known->second;
  if (answered_.size() == kKept) answered_.pop_front();
  return answered_.emplace_back(name, run(operation, asked)).second;
}

std::string WebServer::run(const Operation& operation, engine::Json asked) {
  if (auto refusal = takeRefusal(operation.form.strName)) return std::move(*refusal);
  if (operation.form.bSession && !hasSession(asked)) return onlyResult(result::SessionOver);
  Transaction transaction(store_.database);
  Call call(store_, operation.form, asked);
  try {
    operation.run(call);
  } catch (const Refusal& refusal) {
    return onlyResult(refusal.result);
  }
  transaction.commit();
  return call.finish();
}

bool WebServer::hasSession(engine::Json asked) {
  return store_.database
      .find<int>("SELECT 1 FROM account WHERE idx = ? AND session_seq = ? AND session_seq <> 0 AND name IS NOT NULL",
                 asked["idx"].asInt64(), asked["session"].asInt64())
      .has_value();
}

std::optional<std::string> WebServer::takeRefusal(std::string_view operation) {
  const auto found = refusals_.find(operation);
  if (found == refusals_.end()) return {};
  std::string reply = onlyResult(found->second);
  refusals_.erase(found);
  return reply;
}

// Files lie in the store by their names, so that no name leads anywhere else.
HttpServer::Reply WebServer::takeFile(const HttpServer::Request& request) {
  const std::string_view name = request.header(client::packet::FileUploadName);
  const auto size = engine::parseInt(request.header(client::packet::FileUploadSize));
  if (name.empty() || size != static_cast<std::int64_t>(request.body.size())) {
    return refuse(400, request, "name and size must come with the file");
  }
  store_.database.run("INSERT OR REPLACE INTO upload VALUES (?, ?)", name, Blob{request.body});
  return {};
}

}  // namespace peers
