#pragma once

namespace client {

void RegisterFishingClasses();

}  // namespace client
