#pragma once

namespace client {

void RegisterEffectClasses();

}  // namespace client
