#pragma once

namespace client {

void RegisterPetClasses();

}  // namespace client
