#pragma once

namespace client {

void RegisterLockStepClasses();

}  // namespace client
