#pragma once

namespace client {

void RegisterVillageHudClasses();

}  // namespace client
