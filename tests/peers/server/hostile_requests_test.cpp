// What no client of ours would ask for.
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/data/json.h"
#include "net/web/web_body.h"
#include "peers/store/account.h"
#include "peers/store/store.h"
#include "peers/web/operations.h"
#include "peers/web/web_server.h"

namespace peers {
namespace {

using engine::HttpServer;

// Gives every test a store and a server of its own, with account 1 in session 5, which the
// requests below name. The store is declared before the server because the server is built with it
// and has to go first.
class HostileRequestsTest : public testing::Test {
 protected:
  HostileRequestsTest() {
    store.database.run("UPDATE account SET session_seq = 5 WHERE idx = 1");  // the rich one
  }

  // Sends the JSON as it is, with "ori" set to 1, while BrokenBodiesAreRefused sends packed
  // bodies. A status other than 200 is returned at once; with 200 the body must also unpack, parse
  // and carry a numeric result, so a refusal inside a proper answer still counts as answered.
  int ask(std::string_view operation, const std::string& json) {
    const HttpServer::Reply reply =
        server.answer({"POST", "/api/" + std::string(operation), {}, {{"ori", "1"}}, json, 0});
    if (reply.status != 200) return reply.status;
    engine::JsonDocument document;
    EXPECT_TRUE(document.parse(client::UnpackWebBody(reply.body, {}).value_or(""))) << operation << json;
    EXPECT_TRUE(document.root()["result"].isNumber()) << operation << json;
    return 200;
  }

  Store store{CLIENT_CONTENT};
  WebServer server{store, ""};
};

TEST_F(HostileRequestsTest, AnyValuesAreAnswered) {
  const std::string longText(100'000, 'x');
  const std::vector<std::string> values = {"null",
                                           "true",
                                           "-1",
                                           "0",
                                           "1",
                                           "9223372036854775807",
                                           "1e300",
                                           "\"'); DROP TABLE account; --\"",
                                           "\"MQ==\"",
                                           "\"" + longText + "\"",
                                           "[]",
                                           "{}",
                                           "[[1],null,\"x\",{\"id\":500020,\"idx\":1,\"answer\":[]}]"};
  for (const auto& [name, operation] : allOperations()) {
    // One round per key puts the odd value in a single place and "1" in the others; the last round
    // puts it everywhere. With the keys idx, session, id and count, rounds 0 and 1 hit id and
    // count, rounds 2 and 3 hit none because idx and session aren't counted in place, and round 4
    // hits both.
    for (std::size_t odd = 0; odd <= operation->form.listKey.size(); ++odd) {
      for (const std::string& value : values) {
        engine::JsonWriter body;
        // These match the account that the fixture prepared, so the odd values aren't hidden
        // behind a wrong session.
        body.beginObject().member("idx", 1).member("session", 5);
        std::size_t place = 0;
        for (const std::string_view key : operation->form.listKey) {
          if (key == "idx" || key == "session") continue;
          body.key(key).raw(place++ == odd || odd == operation->form.listKey.size() ? value : "1");
        }
        EXPECT_EQ(ask(name, body.endObject().take()), 200);
      }
    }
  }
  // Some operations may add accounts, so the count has only a lower bound. It also shows that the
  // table is still there after the value with DROP TABLE.
  EXPECT_GE(store.database.find<int>("SELECT count(*) FROM account"), 8);
  EXPECT_EQ(store.database.find<int>("SELECT count(*) FROM account WHERE coin < 0 OR jewel < 0 OR heart < 0"), 0);
  EXPECT_EQ(store.database.find<int>("SELECT count(*) FROM item WHERE overlap <= 0"), 0);
}

TEST_F(HostileRequestsTest, FilesComeOnlyFromTheirOwner) {
  // Besides the status this checks the log: a refused upload writes exactly one line, an accepted
  // one none. The filesize of 1 matches the body "x".
  const auto upload = [this](const std::string& name, const std::string& session) {
    engine::LogCapture log;
    const HttpServer::Reply reply =
        server.answer({"POST",
                       "/api/Packet_FileUpload",
                       {},
                       {{"filename", name}, {"filesize", "1"}, {"idx", "1"}, {"session", session}},
                       "x",
                       0});
    const std::string lines = log.text();
    EXPECT_EQ(std::count(lines.begin(), lines.end(), '\n'), reply.status == 200 ? 0 : 1) << lines;
    return reply.status;
  };
  for (const char* own : {"Portrait/1.jpg", "Chat/1/2021060112.txt"}) {
    EXPECT_EQ(upload(own, "5"), 200);
    EXPECT_EQ(upload(own, "6"), 403);
  }
  // "Chat/11/1.txt" starts with "Chat/1", so comparing the owner's folder without its closing
  // slash would let it through.
  for (const char* foreign : {"Portrait/2.jpg", "Chat/2/2021060112.txt", "Chat/11/1.txt", "anything"}) {
    EXPECT_EQ(upload(foreign, "5"), 403);
  }
  // Only the two own files were stored. The cast is needed because SQLite never finds a text equal
  // to a blob.
  EXPECT_EQ(store.database.find<int>("SELECT count(*) FROM upload WHERE bytes = CAST('x' AS BLOB)"), 2);
}

TEST_F(HostileRequestsTest, BrokenBodiesAreRefused) {
  const std::string json = R"({"idx": 1, "session": 5, "id": 110002, "count": 1})";
  const std::string packed = *client::PackWebBody(json, {});
  engine::Random random(1);
  engine::LogCapture log;
  // The first rounds cut the packed body to every length from 0 to one byte short, and these must
  // give 400. Later rounds change one byte of the whole body; the mask starts at 1 because XOR
  // with 0 changes nothing. Such a body may still be readable, so 200 is allowed there. The fixed
  // seed makes a failure repeatable.
  for (std::size_t i = 0; i < 3000; ++i) {
    std::string body = packed.substr(0, i % packed.size());
    if (i >= packed.size()) {
      body = packed;
      body[static_cast<std::size_t>(random.range(0, static_cast<int>(body.size())))] ^=
          static_cast<char>(random.range(1, 256));
    }
    const int status = server.answer({"POST", "/api/Packet_BuyInvenItem", {}, {}, body, 0}).status;
    EXPECT_TRUE(status == 400 || (status == 200 && i >= packed.size())) << i;
  }
  // After all the broken bodies the server still has to answer the intact request.
  EXPECT_EQ(ask("Packet_BuyInvenItem", json), 200);
  EXPECT_EQ(ask("Packet_Unknown", json), 404);
}

}  // namespace
}  // namespace peers
