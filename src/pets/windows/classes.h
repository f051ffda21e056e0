#pragma once

namespace client {

void RegisterPetsWindowsClasses();

}  // namespace client
