#pragma once

namespace client {

void RegisterScreensQuizClasses();

}  // namespace client
