#pragma once

namespace client {

void registerLockStepActorClasses();

}  // namespace client
