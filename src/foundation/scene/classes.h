#pragma once

namespace client {

void RegisterSceneHelperClasses();

}  // namespace client
