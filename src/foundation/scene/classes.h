#pragma once

namespace client {

void registerSceneHelperClasses();

}  // namespace client
