/*
 * Puts chat logs into the cache folder, answers their upload with planned replies and checks which
 * files remain.
 */
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "tests/net/web/web_api_fixture.h"
#include "village/hud/mmo_chat_box.h"

namespace client {
namespace {

class ChatLogTest : public WebApiTest {};

TEST_F(ChatLogTest, ChatLogsOfPastHoursGoOnceTheyHaveArrived) {
  const engine::Folders folders(engine::Folders::below(testing::TempDir() + "chat_log"));
  // Logs left by an earlier run would add requests and upset the count.
  engine::removeFolder(folders.cache());
  for (const char* name : {"chat7_2021060109.txt", "chat7_2021060110.txt", "chat7_2021060112.txt",
                           "chat7_2021060113.txt", "chat7_notes.txt", "chat77_2021060109.txt"}) {
    engine::writeFile(folders.cache() + "/" + name, "\nMina : hi");
  }
  // One planned answer serves each of the three requests. The file of hour 10 is among those left,
  // as is chat77, whose name merely begins like chat7.
  plan({200, "", false});
  plan({404, "", false});
  plan({200, "", false});
  MMOChatBox::SendChatLogData();
  finish();
  EXPECT_EQ(requests.size(), 3u);
  // The list is in the order of the names, where "7" comes before "_".
  const std::vector<std::string> left{"chat77_2021060109.txt", "chat7_2021060110.txt", "chat7_2021060112.txt",
                                      "chat7_2021060113.txt", "chat7_notes.txt"};
  EXPECT_EQ(engine::listFiles(folders.cache()), left);
}

}  // namespace
}  // namespace client
