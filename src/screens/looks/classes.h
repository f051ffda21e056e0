#pragma once

namespace client {

void RegisterScreensLooksClasses();

}  // namespace client
