/*
 * Reveals a label's text over time. restart() hides the text and sets typing_, onFrame() adds to
 * the count in shown_ and moves the label's limit, and finish() lifts the limit and gives notice.
 */
#include "engine/ui/typewriter.h"

#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/label.h"

namespace engine {

void Typewriter::describe(Description& d) {
  d.field("charactersPerSecond", &Typewriter::charactersPerSecond).field("onFinished", &Typewriter::onFinished);
  d.operation("Restart", &Typewriter::restart).operation("Finish", &Typewriter::finish);
}

void Typewriter::onEnable() { restart(); }

void Typewriter::onDisable() {
  typing_ = false;
  if (Label* label = object().get<Label>()) label->showOnly(-1);
}

void Typewriter::restart() {
  Label* label = object().get<Label>();
  if (label == nullptr) return;
  shown_ = 0;
  typing_ = true;
  label->showOnly(0);
}

void Typewriter::finish() {
  if (!typing_) return;
  // Cleared before the notice, so that a listener may call restart() and have it last.
  typing_ = false;
  if (Label* label = object().get<Label>()) label->showOnly(-1);
  onFinished.invoke(*this);
}

void Typewriter::onFrame() {
  Label* label = typing_ ? object().get<Label>() : nullptr;
  if (label == nullptr) return;
  shown_ += charactersPerSecond * world().clock().realDeltaTime();
  const auto& characters = label->layout().characters();
  // The fraction stays in shown_: at 20 characters per second and 60 frames, each frame adds a
  // third.
  const auto count = static_cast<std::size_t>(shown_);
  if (count >= characters.size()) return finish();
  label->showOnly(characters[count].textIndex);
}

}  // namespace engine
