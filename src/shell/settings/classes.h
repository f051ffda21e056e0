#pragma once

namespace client {

void RegisterSettingClasses();

}  // namespace client
