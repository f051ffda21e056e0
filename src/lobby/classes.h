#pragma once

namespace client {

void RegisterLobbyClasses();

}  // namespace client
