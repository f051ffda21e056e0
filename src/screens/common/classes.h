#pragma once

namespace client {

void RegisterScreensCommonClasses();

}  // namespace client
