#pragma once

namespace client {

void RegisterFishingShowClasses();

}  // namespace client
