#pragma once

namespace client {

void RegisterScreensPeopleClasses();

}  // namespace client
