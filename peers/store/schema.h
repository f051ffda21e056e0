#pragma once

namespace peers {

// Columns are named as the keys under which the web server tells them. BOOLEAN and JSON columns are
// written as such.
extern const char* const kSchema;

// Files of the form before this one are brought up to it, after the new tables are made.
inline constexpr int kFormBefore = 69602309;
extern const char* const kFromFormBefore;

}  // namespace peers
