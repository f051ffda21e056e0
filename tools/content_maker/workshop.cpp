/*
 * Reads sources, stores results under the target and remembers by hash what each part read and
 * wrote, so that a later run can skip it. renew() first asks takeOver() whether the recorded
 * hashes still hold; if not, it runs the maker while read(), list(), offer() and write() add to
 * this thread's trace. Both ways lead through enter(), so the bundles and the offered names are
 * the same whether a part was made or taken over. removeLeftovers() has to come after all parts,
 * since it deletes what was not entered in this run.
 */
#include "tools/content_maker/workshop.h"

#include <algorithm>
#include <cassert>
#include <filesystem>

#include "engine/core/text.h"
#include "engine/data/hash.h"
#include "engine/data/json.h"
#include "engine/files/files.h"

namespace content {
namespace {

namespace fs = std::filesystem;

// Set only while renew() runs a maker. Calls outside of it, or from a thread the maker starts, are
// not recorded.
thread_local std::optional<Trace> t_trace;  // of the part that this thread makes

constexpr const char* kTraces = "/traces.json";
constexpr const char* kBelow = "**";  // the pattern of all files in a folder and those below it

std::vector<std::string> filesBelow(const std::string& folder) {
  std::vector<std::string> files;
  // A folder that doesn't exist gives an empty list instead of an exception.
  std::error_code missing;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder, missing)) {
    if (entry.is_regular_file()) files.push_back(fs::relative(entry.path(), folder).string());
  }
  // Directories are read in no fixed order, but hashOf() depends on it.
  std::sort(files.begin(), files.end());
  return files;
}

std::vector<std::string> namesIn(const std::string& folder, const std::string& pattern) {
  return pattern == kBelow ? filesBelow(folder) : engine::listFiles(folder, pattern);
}

std::string hashOf(const std::vector<std::string>& names) {
  std::string lines;
  // The line break keeps names apart: without it, "ab", "c" and "a", "bc" would have the same
  // hash.
  for (const std::string& name : names) lines += name + "\n";
  return engine::contentHash(lines);
}

// None where the file is gone or has changed.
std::optional<std::string> readSame(const std::string& file, const std::string& hash) {
  std::optional<std::string> bytes = engine::readFile(file);
  return bytes && engine::contentHash(*bytes) == hash ? bytes : std::nullopt;
}

// None where another program has written them, or somebody has changed the file.
TraceList readTraces(const std::string& file) {
  // The running program's own bytes stand for its version, so a rebuilt tool that differs makes
  // everything anew.
  const std::string program = engine::contentHash(engine::readFile("/proc/self/exe").value_or(""));
  const std::string text = engine::readFile(file).value_or("");
  TraceList traces;
  engine::JsonDocument document;
  if (document.parse(text)) engine::readJson(traces, document.root(), file);
  // The parsed list is written out again and compared with the file, so even a change of layout
  // discards all traces.
  return traces.program == program && engine::writeJson(traces) == text ? traces : TraceList{program, {}};
}

}  // namespace

Workshop::Workshop(std::string source, std::string target)
    : source_(std::move(source)), target_(std::move(target)), traces_(readTraces(target_ + kTraces)) {}

void Workshop::renew(const std::string& part, const std::function<void()>& make) {
  assert(!t_trace);  // parts can't be nested
  if (takeOver(part)) return;
  const std::size_t before = faults().size();
  t_trace.emplace().part = part;
  make();
  // A part with a fault leaves no trace. It is made again in the next run, which so reports the
  // fault again.
  const bool isFine = faults().size() == before;  // or another thread had a fault, which only costs time
  // Locked only now, because faults() takes the same mutex, which one thread can't lock twice.
  const std::lock_guard lock(mutex_);
  std::erase_if(traces_.parts, [&](const Trace& earlier) { return earlier.part == part; });
  if (isFine) traces_.parts.push_back(std::move(*t_trace));
  t_trace.reset();
  // Written after each part and not at the end, so that a run that breaks off keeps the parts it
  // finished.
  engine::writeFile(target_ + kTraces, engine::writeJson(traces_));
}

bool Workshop::takeOver(const std::string& part) {
  Trace earlier;
  {
    const std::lock_guard lock(mutex_);
    const auto found = std::ranges::find(traces_.parts, part, &Trace::part);
    if (found == traces_.parts.end()) return false;
    // A copy, because other threads may change the list while the files are hashed without the
    // lock.
    earlier = *found;
  }
  for (const auto& [path, pattern, hash] : earlier.read) {
    const std::string place = source_ + "/" + path;
    // Without a pattern the file's bytes are compared, with one the names in the folder, so an
    // added or removed file counts as a change.
    if (pattern.empty() ? !readSame(place, hash) : hashOf(namesIn(place, pattern)) != hash) return false;
  }
  // Everything is checked before anything is entered, so a false leaves the workshop as it was and
  // renew() can make the part.
  std::vector<std::string> files;
  for (const Trace::Entry& file : earlier.written) {
    std::optional<std::string> bytes = readSame(target_ + "/" + file.path, file.hash);
    if (!bytes) return false;
    files.push_back(std::move(*bytes));
  }
  for (std::size_t i = 0; i < files.size(); ++i) enter(earlier.written[i].path, files[i]);
  const std::lock_guard lock(mutex_);
  offered_.insert(earlier.offered.begin(), earlier.offered.end());
  return true;
}

std::optional<std::string> Workshop::read(const std::string& file) {
  std::optional<std::string> text = engine::readFile(source_ + "/" + file);
  if (!text) fault(file, "the file is missing");
  if (t_trace) t_trace->read.push_back({file, "", engine::contentHash(text.value_or(""))});
  return text;
}

std::vector<std::string> Workshop::list(const std::string& folder, const std::string& pattern) const {
  std::vector<std::string> names = namesIn(source_ + "/" + folder, pattern);
  if (t_trace) t_trace->read.push_back({folder, pattern, hashOf(names)});
  return names;
}

std::vector<std::string> Workshop::listBelow(const std::string& folder) const { return list(folder, kBelow); }

void Workshop::offer(const std::string& name) {
  const std::lock_guard lock(mutex_);
  offered_.insert(name);
  if (t_trace) t_trace->offered.push_back(name);
}

void Workshop::write(const std::string& path, std::string_view bytes) {
  // Entered even if the file turns out to be unchanged, or removeLeftovers() would delete it.
  enter(path, bytes);
  if (t_trace) t_trace->written.push_back({path, "", engine::contentHash(bytes)});
  // Untouched files keep their time, so that nothing that depends on them is made again.
  if (engine::readFile(target_ + "/" + path) == bytes) return;
  if (!engine::writeFile(target_ + "/" + path, bytes)) fault(path, "can't be written");
}

// What is built in or lies in a bundle can be named by other content.
void Workshop::enter(const std::string& path, std::string_view bytes) {
  const std::lock_guard lock(mutex_);
  written_.insert(path);
  // For "bundles/table/Game.xml" start is 8 and end is 13: the bundle is "table", its file
  // "Game.xml", and "table/Game.xml" is offered. A bundle's name may hold slashes itself, as its
  // end is the last one.
  const std::size_t start = path.find('/') + 1, end = path.rfind('/');
  const bool isBundled = path.starts_with("bundles/");
  if (isBundled || path.starts_with("builtin/")) offered_.insert(path.substr(start));
  if (isBundled) bundles_[path.substr(start, end - start)][path.substr(end + 1)] = bytes;
}

void Workshop::removeLeftovers() const {
  for (const std::string place : {"builtin/", "bundles/", "published/", "servers/"}) {
    for (const std::string& file : filesBelow(target_ + "/" + place)) {
      if (written_.contains(place + file)) continue;
      fs::path gone = target_ + "/" + place + file;
      // Removing a folder that still holds something fails, which ends the climb. The error code
      // keeps this from throwing.
      std::error_code isUsed;
      while (fs::remove(gone, isUsed)) gone = gone.parent_path();  // a folder goes with its last file
    }
  }
}

void Workshop::fault(const std::string& file, std::string_view what) {
  const std::lock_guard lock(mutex_);
  faults_.push_back(file + ": " + std::string(what));
}

std::vector<std::string> Workshop::faults() const {
  const std::lock_guard lock(mutex_);
  std::vector<std::string> faults = faults_;
  const std::string lines = log_.text();
  for (const std::string_view line : engine::split(lines, '\n')) {
    if (!line.empty()) faults.emplace_back(line);
  }
  return faults;
}

}  // namespace content
