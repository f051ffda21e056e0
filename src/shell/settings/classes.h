#pragma once

namespace client {

void registerSettingClasses();

}  // namespace client
