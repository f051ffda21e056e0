#pragma once

namespace client {

void RegisterNetWebClasses();

}  // namespace client
