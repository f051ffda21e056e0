#pragma once

namespace client {

void RegisterVoxelActorClasses();

}  // namespace client
