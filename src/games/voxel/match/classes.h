#pragma once

namespace client {

void registerVoxelClasses();

}  // namespace client
