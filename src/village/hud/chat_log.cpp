/*
 * Uploads the user's hourly chat files from the cache folder, and lets go of those whose hour is
 * over.
 */
#include "engine/core/text.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "village/hud/mmo_chat_box.h"

namespace client {

void MMOChatBox::SendChatLogData() {
  const RecvGlobalData& data = RecvGlobalData::Instance();
  const std::string folder = engine::Folders::current().cache();
  const std::string user = std::to_string(data.m_lIdx), start = "chat" + user + "_", ending = ".txt";
  const std::string now = data.GetNowTime().format("yyyyMMddHH");
  auto* web = CommonWebPacketProcess::Instance();
  if (web == nullptr) return;
  for (const std::string& name : engine::listFiles(folder, start + "*" + ending)) {
    // The search pattern holds both start and ending, so what lies between them is the hour.
    const std::string hour = name.substr(start.size(), name.size() - start.size() - ending.size());
    const std::string path = folder + "/" + name;
    // With equal length, year first and hour last, comparing text is comparing time. Later hours
    // are skipped.
    if (hour.size() != now.size() || !engine::parseInt(hour) || hour > now) continue;
    const auto text = engine::readFile(path);
    if (!text) continue;
    const bool complete = hour < now;
    // The current hour's file may still grow, so its callback leaves it in place.
    web->Send_Packet_FileUpload({"Chat/" + user, hour + ending, *text, [path, complete] {
                                   if (complete) engine::removeFile(path);
                                 }});
  }
}

}  // namespace client
