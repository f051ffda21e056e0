#pragma once

namespace client {

void RegisterScreensMailClasses();

}  // namespace client
