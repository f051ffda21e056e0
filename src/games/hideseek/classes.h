#pragma once

namespace client {

void RegisterHideSeekClasses();

}  // namespace client
