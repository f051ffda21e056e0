#pragma once

namespace client {

void RegisterUiWidgetsClasses();

}  // namespace client
