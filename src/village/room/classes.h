#pragma once

namespace client {

void RegisterVillageRoomClasses();

}  // namespace client
