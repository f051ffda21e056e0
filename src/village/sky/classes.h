#pragma once

namespace client {

void RegisterVillageSkyClasses();

}  // namespace client
