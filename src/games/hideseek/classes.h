#pragma once

namespace client {

void registerHideSeekClasses();

}  // namespace client
