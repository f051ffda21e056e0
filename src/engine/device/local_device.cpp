/*
 * Implements the device, push, account and notice services on top of a shared DeviceStage. Answers
 * come from the stage's script, while opened addresses, topics and notices are stored in the
 * stage. Callbacks don't run directly but go through stage_.answer(). Some values are taken when
 * the call is made and others when its answer runs, which matters because the script may change in
 * between.
 */
#include "engine/device/local_device.h"

#include <array>
#include <cstdlib>
#include <string_view>
#include <utility>

#include "engine/device/fresh_id.h"
#include "engine/device/stand_ins.h"
#include "engine/files/files.h"

namespace engine {
namespace {

// The first matching start wins, so "zh_TW" must stand before "zh": "zh_TW.UTF-8" gives 41,
// "zh_CN.UTF-8" gives 40.
constexpr std::pair<std::string_view, int> kLanguages[] = {
    {"zh_TW", 41}, {"zh", 40}, {"ko", 23}, {"en", 10}, {"ja", 22}, {"th", 36}, {"vi", 39},
    {"es", 34},    {"id", 20}, {"fr", 14}, {"pt", 28}, {"de", 15}, {"ru", 30}, {"it", 21},
};

int systemLanguage() {
  // In the order in which POSIX lets these variables override each other.
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(name);
    if (value == nullptr || *value == '\0') continue;
    for (const auto& [start, number] : kLanguages) {
      if (std::string_view(value).starts_with(start)) return number;
    }
    // The first variable that is set decides, even if its language isn't in the table: LC_ALL=C
    // gives English although LANG may say "de_DE".
    break;
  }
  return Device::kEnglish;
}

// Without a folder there is nowhere to keep the id, so each call makes a new one. Otherwise the
// file is read first and written only if it gives nothing.
std::string keptId(const std::string& folder) {
  if (folder.empty()) return freshId();
  const std::string path = folder + "/device_id";
  if (const auto kept = readFile(path, 64); kept && !kept->empty()) return *kept;
  std::string made = freshId();
  writeFile(path, made);
  return made;
}

}  // namespace

LocalDevice::LocalDevice(DeviceStage& stage)
    : stage_(stage), madeId_(stage.script.id.empty() ? keptId(stage.folder) : std::string()) {}

std::string LocalDevice::version() const { return stage_.script.version; }
std::string LocalDevice::id() const { return stage_.script.id.empty() ? madeId_ : stage_.script.id; }
int LocalDevice::language() const { return stage_.script.language > 0 ? stage_.script.language : systemLanguage(); }
bool LocalDevice::online() const { return stage_.script.online; }

void LocalDevice::openAddress(const std::string& address) {
  stage_.openAddress = address;
  stage_.note("browser open " + address);
}

void LocalDevice::showNotice(const std::string& text) { stage_.note("notice " + text); }
void LocalDevice::vibrate() { stage_.note("vibration"); }

void LocalPush::listen(Heard token, Heard) {
  // Without a token the listener isn't called, not even with an empty text.
  if (stage_.script.pushToken.empty()) return;
  stage_.answer(0, [token = std::move(token), text = stage_.script.pushToken] { token(text); });
}

void LocalPush::check(std::function<void(bool)> done) {
  // Whether push is usable is settled now, not when the answer runs.
  stage_.answer(0, [done = std::move(done), usable = !stage_.script.pushToken.empty()] { done(usable); });
}

void LocalPush::subscribe(const std::string& topic) { stage_.topics.insert(topic); }
void LocalPush::unsubscribe(const std::string& topic) { stage_.topics.erase(topic); }

bool LocalAccount::signedIn() const { return stage_.script.account.signedIn; }

std::string LocalAccount::userId() const {
  if (!signedIn()) return {};
  const std::string& id = stage_.script.account.id;
  // Built from whichever Device is current, which needn't be a LocalDevice.
  return id.empty() ? "game-" + Device::current().id() : id;
}

void LocalAccount::signIn(SignedIn done) {
  stage_.note("account sign in");
  // The refusal is read when the answer runs, so a script changed within these 0.2 seconds still
  // counts. The answer uses this, so the account must live until then.
  stage_.answer(0.2f, [this, done = std::move(done)] {
    // A copy, so that done() gets a steady text even if it changes the script.
    const std::string refusal = stage_.script.account.refusal;
    if (refusal.empty()) stage_.script.account.signedIn = true;
    done(refusal.empty(), refusal);
  });
}

void RecordedNotices::send(const std::string&, const LocalNotice& notice) {
  LocalNotice sent = notice;
  if (sent.id < 1) {
    // Above everything that callers choose themselves.
    constexpr int kFirstOwn = 1'000'000;
    // The map is sorted by id. With only 3 and 7 in it the new id is 1000000; with 1000000 or more
    // present it is the largest plus one, so 1000005 leads to 1000006.
    const auto last = stage_.notices.lower_bound(kFirstOwn);
    sent.id = last == stage_.notices.end() ? kFirstOwn : stage_.notices.rbegin()->first + 1;
  }
  stage_.note("notice at " + sent.time.format() + ": " + sent.title);
  // Replaces a notice that has the same id.
  stage_.notices[sent.id] = sent;
}

void RecordedNotices::cancel(int id) { stage_.notices.erase(id); }
void RecordedNotices::cancelAll() { stage_.notices.clear(); }

}  // namespace engine
