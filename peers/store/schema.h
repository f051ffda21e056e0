#pragma once

namespace peers {

// Columns are named as the keys under which the web server tells them. BOOLEAN and JSON columns are
// written as such.
extern const char* const kSchema;

}  // namespace peers
