#pragma once

namespace client {

void RegisterScreensClasses();

}  // namespace client
