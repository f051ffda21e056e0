/*
 * Runs the real web client against an HTTP server in the same process. A test queues replies,
 * calls the API and steps frames; each frame delivers finished answers and then steps the world.
 * The server notes every request and takes the next reply from the queue, under a mutex that the
 * test's side takes too. The fixture also plays the front end, so dialogs, log-outs and callbacks
 * add to one journal. Reading the requests or the journal empties it, so each check sees only what
 * is new.
 */
#pragma once

#include <deque>
#include <mutex>
#include <set>
#include <string>

#include "engine/net/http.h"
#include "engine/net/http_server.h"
#include "engine/scene/world.h"
#include "foundation/client_front.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/url_define.h"
#include "net/web/web_body.h"
#include "net/web/web_packet_module.h"
#include "tables/string_manager.h"
#include "tests/net/web/requests_end.h"
#include "tests/net/web/store_fixture.h"

namespace client {

// The web API against a small server that gives the prepared replies, one a request. What requests,
// dialogs and callbacks say is noted in one line.
class WebApiTest : public StoreTest, protected ClientFront {
 protected:
  WebApiTest() {
    StringManager::g_eCurrLanguage = kUnknownLanguage;
    URLDefine::g_strGameServerDomain = server.address() + "/api/";
    WebPacketModule::ms_useCompress = WebPacketModule::ms_bUseEngineWeb = true;
    URLDefine::g_bEncoding = false;
    CommonWebPacketProcess::g_bSendScore = false;
    // The world brings a clock of its own, so the time that StoreTest set on the other one is set
    // here again.
    world.clock().setUtcNow(*engine::DateTime::parse("2021-06-01 12:00:00"));
    store().m_lSession = 900;
    store().SetServerTime(json("\"2021-06-01 12:00:00\""));
  }

  std::optional<std::string> LoadBuiltInText(const std::string& path) override {
    if (path != "Strings/english/UI_english") return std::nullopt;
    return R"(<?xml version="1.0"?><texts s20200016="offline" s20200031="failed" s20200056="logged out"
        s20200107="{0} coins" s20200138="nobody" s20200139="friend already" s20200149="sold"
        s20200154="{0} sent {2} {1}" s20200155="all" s20200161="full" s20200162="some" s1="shell"/>)";
  }

  // --- the server ---
  struct Reply {
    int iStatus = 200;
    std::string strBody;
    bool bPacked = true;
  };
  void reply(std::string text) { plan({200, std::move(text)}); }
  void plan(Reply reply) {
    const std::lock_guard lock(mutex);
    replies.push_back(std::move(reply));
  }
  void answer(const engine::HttpServer::Request& request, const engine::HttpServer::Respond& respond) {
    const std::lock_guard lock(mutex);
    last = request;
    orders.insert(std::string(request.header("order")));
    const bool enciphered = request.header("enc") == "1";
    // The headers say how the request was packed: "ori" 1 means that the first step of the form
    // was left out, "enc" 1 that the body is enciphered.
    const auto text = UnpackWebBody(request.body, {request.header("ori") != "1", enciphered, kKey});
    // Drops the five characters of "/api/", which leaves the name of the call.
    requests.push_back(request.path.substr(5) + " " + text.value_or("unreadable"));
    // A request nobody planned for gets a bare status 500, so a forgotten reply shows up as a
    // failed call.
    const Reply reply = replies.empty() ? Reply{500, "", false} : replies.front();
    if (!replies.empty()) replies.pop_front();
    // The reply is enciphered just when its request was. With bPacked off the text goes out as it
    // is, for bodies that the client cannot unpack.
    std::string body = reply.bPacked ? *PackWebBody(reply.strBody, {true, enciphered, kKey}) : reply.strBody;
    respond({reply.iStatus, std::move(body), {}, {}});
  }

  // The request texts since the last call, without their running numbers.
  std::string sent() {
    const std::lock_guard lock(mutex);
    std::string all;
    for (const std::string& request : requests) {
      const std::size_t index = request.find("\"send_index\"");
      // Cuts from the comma before "send_index" and closes the brace again: x
      // {"a":1,"send_index":5} becomes x {"a":1}. A request with that field alone loses its
      // opening brace too and reads x }.
      all += (all.empty() ? "" : "; ") + request.substr(0, index == 0 ? 0 : index - 1) + "}";
    }
    requests.clear();
    return all;
  }

  // --- the client's frames ---
  void frames(int count) {
    for (int i = 0; i < count; ++i) {
      engine::HttpClient::deliver();
      world.step(0.01f, 0);
    }
  }
  // Until nothing is on its way or waiting any more.
  void finish() {
    requestsEnd([this] { world.step(0.01f, 0); });
  }

  // --- what the player and the callers see ---
  bool OpenDialogPopup(const std::string& message, const std::string& sub, const CommonCallBack& ok) override {
    // A test sets dialogOpen to act as if a dialog were already showing. The new one is then
    // refused, with no note and the earlier button kept.
    if (dialogOpen) return false;
    note("[" + message + (sub.empty() ? "" : "|" + sub) + "]");
    press = ok;
    return true;
  }
  bool OpenRewardPopup(const std::string& message, const CommonCallBack& ok) override {
    return OpenDialogPopup(message, "reward", ok);
  }
  void OpenDialogPopup_SessionError() override { note("[session]"); }
  void OpenDialogPopup_Internet(const CommonCallBack& retry) override {
    note("[retry?]");
    press = retry;
  }
  void LogOut() override { note("log out"); }
  // Counts up and down, so 0 means that each icon shown was also hidden.
  void ShowLoadingIcon(bool show) override { loadingIcons += show ? 1 : -1; }

  void note(const std::string& what) { journal += (journal.empty() ? "" : " ") + what; }
  std::string seen() { return std::exchange(journal, {}); }
  CommonCallBack says(const std::string& what) {
    return [this, what] { note(what); };
  }
  CommonCallBackInt saysCode(const std::string& what) {
    return [this, what](int code) { note(what + std::to_string(code)); };
  }
  static CommonWebPacketProcess& api() { return *CommonWebPacketProcess::Instance(); }

  inline static const std::string kKey = "0123456789abcdef0123456789abcdef";

  engine::World world{engine::Clock::Source::Manual};
  engine::HttpClient client;
  std::mutex mutex;
  std::deque<Reply> replies;
  std::vector<std::string> requests;
  std::set<std::string> orders;
  engine::HttpServer::Request last;
  std::string journal;
  CommonCallBack press;  // the button of the newest dialog
  bool dialogOpen = false;
  int loadingIcons = 0;
  // Declared last, so that the queue, the mutex and the notes exist before the first request can
  // arrive and outlive the server at the end.
  engine::HttpServer server{0, [this](const auto& request, const auto& respond) { answer(request, respond); }};
};

}  // namespace client
