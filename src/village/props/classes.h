#pragma once

namespace client {

void RegisterVillagePropClasses();

}  // namespace client
