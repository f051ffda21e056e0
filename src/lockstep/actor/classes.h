#pragma once

namespace client {

void RegisterLockStepActorClasses();

}  // namespace client
