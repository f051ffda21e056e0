#pragma once

#include "engine/animation/clip.h"

namespace engine {

class SceneObject;

// Time runs on without end; this is the place in the clip where it stands.
float placeInClip(double time, float length, WrapMode wrap);
bool endsByItself(WrapMode wrap);

// The time before a clip's first moment, so that events at its beginning happen, too.
inline constexpr double kBeforeStart = -1;

// Calls the operations named by the events after one time up to and with the other, on every component of
// the object that has them. The operation gets the event's text, else its value, else its number; all of
// it stands in currentClipEvent().
void fireClipEvents(SceneObject& object, const Clip& clip, WrapMode wrap, double after, double upTo);
const ClipEvent* currentClipEvent();  // none outside such a call

}  // namespace engine
