#pragma once

namespace client {

void RegisterUiWindowsClasses();

}  // namespace client
