#pragma once

namespace client {

void RegisterGameClasses();  // that several games share

}  // namespace client
