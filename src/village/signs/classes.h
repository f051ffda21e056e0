#pragma once

namespace client {

void RegisterVillageSignsClasses();

}  // namespace client
