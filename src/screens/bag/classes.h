#pragma once

namespace client {

void RegisterScreensBagClasses();

}  // namespace client
