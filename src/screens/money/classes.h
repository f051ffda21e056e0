#pragma once

namespace client {

void RegisterScreensMoneyClasses();

}  // namespace client
