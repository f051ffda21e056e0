#pragma once

namespace client {

void registerUiWindowsClasses();

}  // namespace client
