/*
 * Reads a script line by line and carries it out on a set of client processes and the servers they
 * share. follow(script) splits off the client's name, perform() picks the verb's method from
 * kSteps, and a verb that isn't there goes to the clients as a robot's step. The methods return an
 * empty text for success and the fault otherwise. Time is kept in step: when a client announces a
 * frame during its step, othersFrame() lets the other clients live one, too, and moves frames_ on,
 * from which the servers take their clock.
 */
#include "tests/robot/play/story.h"

#include <algorithm>
#include <random>
#include <thread>
#include <utility>

#include "engine/core/text.h"
#include "engine/files/files.h"
#include "tests/robot/play/client_main.h"
#include "tests/robot/robot.h"

namespace robot {
namespace {

// Several clients live at most eight times as fast as the servers, which would take more for a flood.
constexpr std::chrono::milliseconds kSharedFrame(4);

std::pair<std::string_view, std::string_view> cutAtBlank(std::string_view text) {
  // npos is brought down to the size, since substr() throws beyond it: "leave" gives "leave" and
  // an empty rest.
  const std::size_t end = std::min(text.find(' '), text.size());
  return {text.substr(0, end), engine::trim(text.substr(end))};
}

std::string named(const ClientProcess& client, const std::string& fault) {
  return fault.empty() || client.name().empty() ? fault : client.name() + ": " + fault;
}

}  // namespace

struct Story::Line {
  std::string name;  // of the client, if one is named
  std::string step;
  std::string words;  // of the step, without its verb
};

struct Story::Step {
  std::string_view verb;
  std::string (Story::*perform)(const Line& line);
};

const Story::Step Story::kSteps[] = {{"start", &Story::start}, {"leave", &Story::leave}, {"kill", &Story::kill},
                                     {"rush", &Story::rush},   {"same", &Story::same},   {"servers", &Story::order},
                                     {"later", &Story::later}, {"first", &Story::first}};

Story::Story(Setup setup) : setup_(std::move(setup)) {
  // Emptied before the servers open, since they put accounts.db into it.
  engine::removeFolder(setup_.files);
  engine::createFolder(setup_.files);
  openServers();
}

// Members go in reverse order: the clients die first, then the servers, and after them frames_,
// which the servers' clock reads.
Story::~Story() = default;

std::string Story::play(std::string_view script) {
  if (const std::string fault = follow(script); !fault.empty()) {
    // The answers are dropped: the fault that stopped the script is the one to report.
    for (const auto& client : clients_) follow(*client, "shot fault");
    return fault;
  }
  for (const auto& client : clients_) {
    const std::string fault = client->leave();
    if (!fault.empty()) return "at the end, " + named(*client, fault);
  }
  clients_.clear();
  return {};
}

std::string Story::follow(std::string_view script) {
  int number = 0;
  for (std::string_view text : engine::split(script, '\n')) {
    ++number;
    text = engine::trim(text);
    if (text.empty() || text.starts_with('#')) continue;
    Line line;
    std::string_view step = text;
    // In "ann: tap "Play"" the name is ann, the step tap "Play" and the words "Play"; in "later
    // 300" the name stays empty.
    if (const auto [first, rest] = cutAtBlank(text); first.ends_with(':')) {
      line.name = first.substr(0, first.size() - 1);
      step = rest;
    }
    line.step = step;
    line.words = cutAtBlank(step).second;
    const std::string fault = perform(line);
    if (!fault.empty()) return "line " + std::to_string(number) + ", " + std::string(text) + ": " + fault;
  }
  return {};
}

std::string Story::perform(const Line& line) {
  const std::string_view verb = cutAtBlank(line.step).first;
  for (const Step& step : kSteps) {
    if (step.verb == verb) return (this->*step.perform)(line);
  }
  return tell(line);
}

std::string Story::start(const Line& line) {
  // A client of that name that still runs leaves first, so that names stay unique, as find()
  // needs.
  if (const std::string fault = find(line.name) == clients_.end() ? "" : leave(line); !fault.empty()) return fault;
  const bool described = line.words.starts_with('{');
  // The description ends at the first blank, so it must hold none: {"id":"ann"} --offscreen gives
  // the device and one option.
  const auto [device, options] = described ? cutAtBlank(line.words) : std::pair("{}", std::string_view(line.words));
  ClientProcess::Start start{.name = line.name,
                             .serverInfo = address_,
                             .relayPort = ports_.ports().relay,
                             .files = setup_.files + "/clients",
                             .pictures = setup_.pictures.empty() ? "" : setup_.pictures + "/" + line.name,
                             .device = std::string(device),
                             .options = setup_.options};
  if (!line.name.empty()) start.options.insert(start.options.end(), {"--player", line.name});
  for (const std::string_view word : engine::split(options, ' ')) {
    if (!word.empty()) start.options.emplace_back(word);
  }
  ClientProcess& client = *clients_.emplace_back(std::make_unique<ClientProcess>(start));
  const auto answer = client.hear();
  // A lone kDone means that the client runs, and it then gets the date. Another answer carries the
  // fault behind its first character, and no answer means that it ended or hangs.
  return answer && *answer == std::string(1, kDone) ? follow(client, date())
         : answer                                   ? answer->substr(1)
                                                    : client.ending();
}

std::string Story::leave(const Line& line) {
  const auto client = find(line.name);
  if (client == clients_.end()) return "this client doesn't run";
  const std::string fault = (*client)->leave();
  // Removed even after a fault: ending() has waited for the process, so nobody is left to talk to.
  clients_.erase(client);
  return fault;
}

std::string Story::kill(const Line& line) {
  const auto client = find(line.name);
  if (client == clients_.end()) return "this client doesn't run";
  clients_.erase(client);
  return {};
}

std::string Story::order(const Line& line) {
  if (line.words == "down") {
    servers_.reset();
    return {};
  }
  if (line.words == "up") {
    // The ports and the accounts file are the same as before, so running clients can find the
    // servers again.
    openServers();
    return servers_->running() ? "" : "a port is taken";
  }
  const std::string answer = servers_ ? servers_->command(line.words) : "they are down";
  return answer == "ok" ? "" : answer;
}

std::string Story::later(const Line& line) {
  const auto seconds = engine::parseInt(line.words);
  if (!seconds || *seconds <= 0) return "how many seconds?";
  // Kept as a sum for clients and servers that start later: after "later 300" and "later 60" they
  // begin 360 seconds ahead.
  ahead_ += std::chrono::seconds(*seconds);
  if (servers_) servers_->command("wait " + std::to_string(*seconds));
  for (const auto& client : clients_) {
    if (const std::string fault = follow(*client, date()); !fault.empty()) return named(*client, fault);
  }
  return {};
}

std::string Story::first(const Line& line) {
  const auto [name, word] = cutAtBlank(line.words);
  const auto script = engine::readFile(CLIENT_ROOT "/tests/play_through/beginnings/" + std::string(name) + ".txt");
  return script ? follow(engine::fill(*script, {word})) : "there is no such beginning";
}

std::string Story::rush(const Line& line) {
  constexpr int kMostTaps = 500, kEarlyTaps = 120;
  constexpr std::string_view kEarly = "early:";
  std::vector<std::string> words;
  for (const std::string_view word : engine::split(line.words, ' ')) words.emplace_back(word);
  if (words.size() < 3) return "a word is missing";
  // Each turn draws twice, whatever comes of it, so the same number gives the same choices for the
  // same clients and words. What isn't a number counts as 0.
  std::mt19937 random(static_cast<unsigned>(engine::parseInt(words[0]).value_or(0)));
  const std::string scene = "in " + words[1];
  words.erase(words.begin(), words.begin() + 2);
  const auto arrived = [&](const auto& client) { return follow(*client, scene).empty(); };
  for (int i = 0; i < kMostTaps; ++i) {
    // Holds at once without clients, so the remainder below never divides by 0.
    if (std::all_of(clients_.begin(), clients_.end(), arrived)) return {};
    ClientProcess& client = *clients_[random() % clients_.size()];
    std::string word = words[random() % words.size()];
    if (word.starts_with(kEarly)) {
      const std::size_t with = word.find('@');
      // "early:A@B" taps A in the first 120 turns, and only where the client is in Lobby and sees
      // B; otherwise the turn is used up without a tap.
      if (i >= kEarlyTaps || !follow(client, "in Lobby " + word.substr(with + 1)).empty()) continue;
      word = word.substr(kEarly.size(), with - kEarly.size());
    }
    follow(client, "poke " + word);  // does nothing where it can't be seen
  }
  return "they don't arrive";
}

std::string Story::same(const Line& line) {
  std::vector<std::string> longest;
  for (const auto& client : clients_) {
    std::string text;
    for (const char* folder : {"data", "cache"}) {
      const std::string place = setup_.files + "/clients/" + folder + "/" + client->name() + "/" + line.words;
      text += engine::readFile(place).value_or("");
    }
    if (text.empty()) return client->name() + " has noted nothing";
    std::vector<std::string> noted;
    for (const std::string_view one : engine::split(text, '\n')) noted.emplace_back(one);
    noted.pop_back();  // the beginning of a line, at most
    // longest agrees with the earlier clients as far as they go, so one comparison is enough: 1, 5
    // against 1, 2, 3 gives "5 against 2".
    for (std::size_t i = 0; i < std::min(noted.size(), longest.size()); ++i) {
      if (noted[i] != longest[i]) return noted[i] + " against " + longest[i];
    }
    if (noted.size() > longest.size()) longest = std::move(noted);
  }
  return {};
}

std::string Story::tell(const Line& line) {
  if (line.name.empty() && clients_.empty()) {
    if (const std::string fault = start({}); !fault.empty()) return fault;
  }
  if (!line.name.empty() && find(line.name) == clients_.end()) return "this client doesn't run";
  for (const auto& client : clients_) {
    if (!line.name.empty() && client->name() != line.name) continue;
    if (const std::string fault = follow(*client, line.step); !fault.empty()) return named(*client, fault);
    if (line.step.starts_with("run ")) break;  // time passes for all
  }
  return {};
}

Story::Clients::iterator Story::find(const std::string& name) {
  return std::find_if(clients_.begin(), clients_.end(), [&name](const auto& client) { return client->name() == name; });
}

// Sends one step and serves the client's frames until its answer comes. The answer's first
// character is cut off; what remains is the fault, empty where the step was done.
std::string Story::follow(ClientProcess& client, const std::string& step) {
  client.tell(step);
  while (const auto message = client.hear()) {
    if (*message != kFrameWord) return message->substr(1);
    const std::string fault = othersFrame(client);
    client.tell(fault.empty() ? kGoOnWord : kStopWord);
    // The answer to kStopWord is heard and dropped, or the next step would take it for its own.
    if (!fault.empty()) return client.hear(), fault;
  }
  const std::string ending = client.ending();
  return ending.empty() ? "the client has quit" : ending;
}

std::string Story::othersFrame(const ClientProcess& client) {
  ++frames_;
  if (clients_.size() < 2) return {};
  const auto others = [&](auto&& act) {
    for (const auto& other : clients_) {
      if (other.get() != &client) act(*other);
    }
  };
  std::string fault;
  // All are told before any is heard, so that they work on the frame at the same time.
  others([](ClientProcess& other) { other.tell(kFrameWord); });
  others([&fault](ClientProcess& other) {
    if (!other.hear()) fault = named(other, other.ending());
  });
  // The time begins in the past, so the first shared frame doesn't wait; later ones go on at least
  // 4 milliseconds after the last.
  std::this_thread::sleep_until(nextFrame_);
  nextFrame_ = std::chrono::steady_clock::now() + kSharedFrame;
  return fault;
}

std::string Story::date() const {
  const auto now = std::chrono::system_clock::now().time_since_epoch() + ahead_;
  return std::string(kDateWord) + std::to_string(std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
}

void Story::openServers() {
  servers_ = std::make_unique<peers::LocalServers>(peers::LocalServers::Setup{
      .content = CLIENT_CONTENT, .file = setup_.files + "/accounts.db", .ports = ports_.ports(), .clock = [this] {
        // frames_ outlives the servers, so their clock doesn't fall back to 0 when they are opened
        // again.
        return frames_ * static_cast<double>(Robot::kFrame);
      }});
  // New servers don't know of ahead_ yet; 300000 milliseconds are told as 300.000000 seconds.
  servers_->command("wait " + std::to_string(std::chrono::duration<double>(ahead_).count()));
  address_ = servers_->serverInfo();
}

}  // namespace robot
