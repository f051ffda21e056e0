/*
 * Times what a client does with a login reply of 2,000 items: the packed body is unpacked, parsed
 * as JSON and stored as account and character. The peer parses the same text without unpacking or
 * storing it. The reply is built once, on first use, and the item table is put in place at the
 * same time.
 */
#include <benchmark/benchmark.h>

#include <string>
#include <vector>

#include "engine/core/log.h"
#include "engine/data/json.h"
#include "net/web/recv_global_data.h"
#include "net/web/session_reply.h"
#include "net/web/web_body.h"
#include "tables/game_table_data_util.h"

using namespace client;

namespace {

constexpr int kItems = 2000;
const WebBodyForm kForm{true, true, "0123456789abcdef0123456789abcdef"};

// Every item id has a row, and ten stacks in the bag.
void makeItemTable() {
  std::vector<std::int64_t> ids(kItems / 10);
  for (std::size_t i = 0; i < ids.size(); ++i) ids[i] = 110000 + static_cast<std::int64_t>(i);
  auto table = std::make_unique<DataTable<Data_Item>>();
  table->Create(ids);
  GameTableDataUtil::g_mapList[static_cast<std::size_t>(Data_Item::kType)] = std::move(table);
}

const std::string& loginReply() {
  static const std::string reply = [] {
    makeItemTable();
    engine::JsonWriter writer;
    writer.beginObject().member("result", 1).member("idx", 7).member("session_seq", 9).member("coin", 1000);
    writer.member("now", "2021-06-01 12:00:00").key("item").beginArray();
    for (int i = 0; i < kItems; ++i) {
      // Item 25, for example, gets idx 5000025, id 110002 and overlap 26. The overlap runs from 1
      // to 99 and then starts again.
      writer.beginObject().member("idx", 5000000 + i).member("id", 110000 + i / 10).member("overlap", i % 99 + 1);
      writer.member("equip", 0).endObject();
    }
    writer.endArray().endObject();
    return writer.take();
  }();
  return reply;
}

void login(benchmark::State& state) {
  const engine::LogCapture quiet;
  // Packed ahead of the loop, so that only the unpacking is timed.
  const std::string body = *PackWebBody(loginReply(), kForm);
  for (auto _ : state) {
    engine::JsonDocument document;
    document.parse(*UnpackWebBody(body, kForm));
    TakeAccount(document.root());
    TakeCharacter(document.root());
  }
  // When several iterations run, the count fits only if each reply replaces the items of the one
  // before instead of adding to them.
  if (RecvGlobalData::Instance().GetMMOInvenCount() != kItems) state.SkipWithError("not everything was stored");
}
BENCHMARK(login)->Name("login reply with 2,000 items")->Unit(benchmark::kMicrosecond);

void parseOnly(benchmark::State& state) {
  const std::string& reply = loginReply();
  for (auto _ : state) {
    engine::JsonDocument document;
    benchmark::DoNotOptimize(document.parse(reply));
  }
}
BENCHMARK(parseOnly)->Name("login reply with 2,000 items/peer")->Unit(benchmark::kMicrosecond);

}  // namespace
