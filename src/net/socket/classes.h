#pragma once

namespace client {

void registerNetSocketClasses();

}  // namespace client
