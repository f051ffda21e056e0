#pragma once

namespace client {

void RegisterAquariumWindowClasses();

}  // namespace client
