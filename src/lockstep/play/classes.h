#pragma once

namespace client {

void registerLockStepClasses();

}  // namespace client
