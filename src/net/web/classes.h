#pragma once

namespace client {

void registerNetWebClasses();

}  // namespace client
