#pragma once

namespace client {

void RegisterVillageGhostClasses();

}  // namespace client
