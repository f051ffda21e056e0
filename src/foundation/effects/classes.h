#pragma once

namespace client {

void registerEffectClasses();

}  // namespace client
