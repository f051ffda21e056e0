#pragma once

namespace client {

void RegisterVillageActorsClasses();

}  // namespace client
