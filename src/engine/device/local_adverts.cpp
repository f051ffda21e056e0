/*
 * Plays the life of an advert without showing one. Every call is noted on the stage, and load()
 * and show() schedule their events there with the delays from the script. The events come back
 * through tell(), which updates loaded_ and calls the listener. The stage is held by reference and
 * must outlive the adverts, as even their destructor notes something.
 */
#include "engine/device/local_adverts.h"

#include <utility>

#include "engine/core/ref.h"
#include "engine/device/stand_ins.h"

namespace engine {
namespace {

const char* nameOf(AdvertKind kind) {
  // Indexed by the enum's value, so the order must match AdvertKind.
  constexpr const char* kNames[] = {"banner", "full screen", "rewarded"};
  return kNames[static_cast<int>(kind)];
}

class LocalAdvert : public Advert, public Tracked {
 public:
  LocalAdvert(DeviceStage& stage, AdvertKind kind, Adverts::Listener listener)
      : stage_(stage), kind_(kind), listener_(std::move(listener)) {}
  ~LocalAdvert() override { note("destroy"); }

  void load() override {
    note("load");
    loaded_ = false;
    tell(stage_.script.adverts.loadsAfter,
         stage_.script.adverts.loadFails ? AdvertEvent::LoadFailed : AdvertEvent::Loaded);
  }

  bool loaded() const override { return loaded_; }

  void show() override {
    note("show");
    // Banners, adverts that aren't loaded and refused ones are only noted; the listener hears
    // nothing.
    if (kind_ == AdvertKind::Banner || !loaded_ || stage_.script.adverts.refusesToShow) return;
    // One load serves one showing; the next needs a new load().
    loaded_ = false;
    const float end = stage_.script.adverts.runsFor;
    tell(0, AdvertEvent::Opened);
    // Both events get the same delay, so Earned is scheduled first to keep the reward before the
    // closing.
    if (kind_ == AdvertKind::Rewarded && stage_.script.adverts.earned) tell(end, AdvertEvent::Earned);
    tell(end, AdvertEvent::Closed);
  }

  void hide() override { note("hide"); }

 private:
  void note(const char* call) { stage_.note("advert " + std::string(nameOf(kind_)) + " " + call); }

  void tell(float seconds, AdvertEvent event) {
    // The answer may come after the advert is gone; the Ref is then empty and the event is
    // dropped.
    stage_.answer(seconds, [self = Ref(this), event] {
      if (!self) return;
      if (event == AdvertEvent::Loaded) self->loaded_ = true;
      // A copy, because the listener may drop this advert.
      if (const Adverts::Listener listener = self->listener_) listener(event);
    });
  }

  DeviceStage& stage_;
  AdvertKind kind_;
  Adverts::Listener listener_;
  bool loaded_ = false;
};

}  // namespace

void LocalAdverts::start(const std::string&, std::function<void()> ready) {
  stage_.note("advert start");
  stage_.answer(0, std::move(ready));
}

std::unique_ptr<Advert> LocalAdverts::make(AdvertKind kind, const std::string&, Listener listener) {
  return std::make_unique<LocalAdvert>(stage_, kind, std::move(listener));
}

}  // namespace engine
