#pragma once

namespace client {

void RegisterAquariumClasses();

}  // namespace client
