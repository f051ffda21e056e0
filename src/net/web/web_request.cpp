/*
 * Turns a WebRequest into the JSON body of its call. The operation's keys and the request's values
 * are parallel lists walked in step, and ValueWriter picks the JSON form by the type each value
 * holds.
 */
#include "net/web/web_request.h"

#include <cassert>

#include "engine/data/json.h"
#include "net/web/recv_global_data.h"

namespace client {
namespace {

struct ValueWriter {
  engine::JsonWriter& kBody;

  void operator()(std::monostate) const {}
  void operator()(const WebJson& kJson) const { kBody.raw(kJson.strText); }
  void operator()(const std::string& strText) const { kBody.value(std::string_view(strText)); }
  void operator()(std::int32_t iNumber) const { kBody.value(iNumber); }
  void operator()(std::int64_t lNumber) const { kBody.value(lNumber); }
};

}  // namespace

std::int32_t GetGameOfReadyItems(const WebRequest& kRequest) {
  // Where the rules set this flag, the first value must be there and be an int32; std::get throws
  // on any other type.
  return kRequest.kOperation.kRules.bReadyItems ? std::get<std::int32_t>(kRequest.listValue.front()) : 0;
}

void WriteRequest(engine::JsonWriter& kBody, const WebRequest& kRequest) {
  const WebOperation& operation = kRequest.kOperation;
  assert(kRequest.listValue.size() == operation.listKey.size());
  kBody.beginObject();
  if (operation.bSession) {
    const RecvGlobalData& store = RecvGlobalData::Instance();
    kBody.member("idx", static_cast<std::int32_t>(store.m_lIdx)).member("session", store.m_lSession);
  }
  auto value = kRequest.listValue.begin();
  for (const std::string_view key : operation.listKey) {
    // Tested before the key goes out, since a key without a value would spoil the JSON. The
    // iterator still moves on, or later values would slip under wrong keys.
    if (!std::holds_alternative<std::monostate>(*value)) {
      kBody.key(key);
      std::visit(ValueWriter{kBody}, *value);
    }
    ++value;
  }
}

}  // namespace client
