/*
 * Puts an HTTP server inside the test process behind the windows under test. A test queues texts
 * with reply(), works a window, and calls settle() or answer() to let the requests end; then it
 * compares dialog texts and, through takeAsked(), how often an operation was requested. The queues
 * and counters are shared with the server's handler, so both sides take the mutex.
 */
#pragma once

#include <algorithm>
#include <deque>
#include <map>
#include <mutex>
#include <string>
#include <utility>

#include "engine/device/stand_ins.h"
#include "engine/net/http.h"
#include "engine/net/http_server.h"
#include "net/web/url_define.h"
#include "net/web/web_body.h"
#include "net/web/web_packet_module.h"
#include "tests/net/web/requests_end.h"
#include "tests/ui/window_scene.h"
#include "ui/windows/dialogue_popup.h"

namespace client {

// Windows with a game server behind them. It gives the replies that were prepared for an operation, one a request;
// where none is left, requests are lost. Every text reads as its id, some with a place for a number.
class ServedWindows : public WindowScene {
 protected:
  ServedWindows() {
    // The members are complete when this body runs, so the server already has its address. These
    // settings are static and reach beyond this one object.
    URLDefine::g_strGameServerDomain = server.address() + "/api/";
    URLDefine::g_bEncoding = false;
    WebPacketModule::ms_useCompress = WebPacketModule::ms_bUseEngineWeb = true;
    store().m_iMaxInvenCount = 10;
  }

  // Builds the table of texts the game would otherwise load; other paths give nothing. Both ends
  // of each range belong to it. Id 20100117 reads "20100117", while 20100118 is listed in kFilled
  // and reads "20100118:{0}", so a test also sees the number put in.
  std::optional<std::string> LoadBuiltInText(const std::string& path) override {
    if (path != "Strings/english/UI_english") return std::nullopt;
    constexpr int kFilled[] = {20100118, 20100119, 20100120, 20200094, 20200095, 20200107, 20200108,
                               20200109, 20200111, 20200112, 20200115, 20200154, 22012002};
    std::string texts = "<?xml version=\"1.0\"?><texts";
    for (const auto& [first, last] :
         {std::pair{1, 20}, {20100001, 20100300}, {20200001, 20200260}, {20900001, 20900001}, {22012001, 22012002}}) {
      for (int id = first; id <= last; ++id) {
        const bool filled = std::ranges::find(kFilled, id) != std::end(kFilled);
        texts += " s" + std::to_string(id) + "=\"" + std::to_string(id) + (filled ? ":{0}\"" : "\"");
      }
    }
    return texts + "/>";
  }

  // --- the server ---
  void reply(const std::string& operation, std::string text) {
    const std::lock_guard lock(mutex);
    // The prefix makes the key equal to the last part of the request's path, by which respond()
    // looks it up.
    replies["Packet_" + operation].push_back(std::move(text));
  }
  int takeAsked(const std::string& operation) {  // how often since the last time
    const std::lock_guard lock(mutex);
    // Reading sets the count back to 0. An operation that was never requested gives 0 too.
    return std::exchange(asked["Packet_" + operation], 0);
  }
  // Until every request has ended.
  void settle() {
    requestsEnd([this] {
      phone.deliver();
      step();
    });
  }

  // --- what the player sees ---
  bool OpenDialogPopup(const std::string& message, const std::string& sub, const CommonCallBack& ok) override {
    return windows().OpenDialogPopup(ePopupType::Popup_OK, message, sub, ok);
  }
  bool OpenRewardPopup(const std::string& message, const CommonCallBack& ok) override {
    return windows().OpenDialogPopup(ePopupType::Popup_OK_2, message, {}, ok);
  }
  void OpenDialogPopup_Internet(const CommonCallBack& retry) override {
    // Named with its class, so that the version in WindowManager runs.
    WindowManager::OpenDialogPopup_Internet(retry);
  }
  void RefreshMoney(eMoneyDisplay) override { note("money"); }

  // The open dialog's text; it is answered with yes or no, and what follows from that happens.
  std::string answer(bool yes = true) {
    // The first kind found in this order is answered, so one call handles one dialog. A main text
    // 20200107 with a description 5 comes back as "20200107|5", and without any dialog the result
    // is "nothing".
    for (const eWindow kind : {eWindow::DialogueOK, eWindow::DialogueOK2, eWindow::DialogueYesno}) {
      engine::SceneObject* dialog = windows().GetWindow(kind);
      if (dialog == nullptr) continue;
      const std::string sub = textAt(kind, "Window/Desc");
      // Both texts are read before the button is pressed, as the dialog may be gone afterwards.
      const std::string text = textAt(kind, "Window/MainDesc") + (sub.empty() ? "" : "|" + sub);
      yes ? dialog->get<DialoguePopup>()->OnButtonYes() : dialog->get<DialoguePopup>()->OnButtonNo();
      settle();
      return text;
    }
    return "nothing";
  }

  static RecvGlobalData& store() { return RecvGlobalData::Instance(); }

 private:
  // Inside, the name respond means the parameter, not this method. A path ending in /Packet_X is
  // counted as Packet_X, also when no reply is left and the request fails with 500.
  void respond(const engine::HttpServer::Request& request, const engine::HttpServer::Respond& respond) {
    const std::lock_guard lock(mutex);
    const std::string operation = request.path.substr(request.path.rfind('/') + 1);
    ++asked[operation];
    std::deque<std::string>& left = replies[operation];
    if (left.empty()) return respond({500, {}, {}, {}});
    respond({200, *PackWebBody(left.front(), {true, false, {}}), {}, {}});
    left.pop_front();
  }

 protected:
  engine::DeviceStandIns phone;

 private:
  engine::HttpClient client;
  std::mutex mutex;
  std::map<std::string, std::deque<std::string>> replies;
  std::map<std::string, int> asked;
  // Declared last, so it starts after the mutex and maps its handler uses and is destroyed before
  // them.
  engine::HttpServer server{0, [this](const auto& request, const auto& answer) { respond(request, answer); }};
};

}  // namespace client
