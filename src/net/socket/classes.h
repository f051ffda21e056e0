#pragma once

namespace client {

void RegisterNetSocketClasses();

}  // namespace client
