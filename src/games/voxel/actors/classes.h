#pragma once

namespace client {

void registerVoxelActorClasses();

}  // namespace client
