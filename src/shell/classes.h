#pragma once

namespace client {

void RegisterShellClasses();

}  // namespace client
