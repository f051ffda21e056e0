#pragma once

namespace engine {

void registerDeviceClasses();

}  // namespace engine
