#pragma once

namespace client {

void RegisterVillageClasses();

}  // namespace client
