#pragma once

namespace client {

void RegisterFishingPlayClasses();

}  // namespace client
