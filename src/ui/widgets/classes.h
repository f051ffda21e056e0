#pragma once

namespace client {

void registerUiWidgetsClasses();

}  // namespace client
