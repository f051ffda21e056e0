#pragma once

namespace engine {

void registerVideoClasses();

}  // namespace engine
