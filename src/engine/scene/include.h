#pragma once

namespace engine {

enum class Include { ActiveOnly, Inactive };  // which objects a search looks at

}  // namespace engine
