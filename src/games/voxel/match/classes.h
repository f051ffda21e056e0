#pragma once

namespace client {

void RegisterVoxelClasses();

}  // namespace client
