#pragma once

namespace client {

void registerShellClasses();

}  // namespace client
