#pragma once

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/ref.h"
#include "engine/render/assets.h"

namespace engine {

struct NamedFile;

// Who does the work: with workers, it is done some frames later; alone, the main thread does it at once, so that the
// frames of a test are always the same.
enum class Preparation { ByWorkers, Alone };

// Whether it is worth while to wait for workers: tests that move the clock by hand would run ahead of them.
bool workersKeepUp();

// Reads and decodes the files of these names, and all that they name in turn, and holds them as long as it lives:
// whoever asks for them meanwhile has them at once. Faulty files are left to those who ask: they tell what is wrong.
class ReadAhead final : public Tracked {
 public:
  explicit ReadAhead(Preparation how) : how_(how) {}

  void read(const std::vector<std::string>& names);
  bool done() const { return open_ == 0; }
  // That were named so far, but haven't been taken yet; the last one first: the others are made of it.
  std::vector<std::string>& templates() { return templates_; }

 private:
  void start(const std::string& name, const AssetSource& files, std::function<void(NamedFile)> done);
  void takeOrAskAgain(const std::string& name, NamedFile found);
  void take(const std::string& name, NamedFile found);

  Preparation how_;
  int open_ = 0;
  std::set<std::string> seen_;
  std::vector<std::string> templates_;
  std::vector<std::shared_ptr<const void>> held_;
};

// Files of another library that are decoded like pictures and models.
struct DecodedKind {
  std::string ending;                                                                         // content leaves it out
  std::function<std::shared_ptr<const void>(std::string bytes, std::string_view name)> read;  // on any thread
  // Enters what was read, unless there is one in use; answers the one that counts, if any.
  std::function<std::shared_ptr<const void>(const std::string& name, std::shared_ptr<const void> asset)> keep;
};
void setDecodedKinds(std::vector<DecodedKind> kinds);  // before anything is read

}  // namespace engine
