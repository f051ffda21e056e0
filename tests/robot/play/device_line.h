#pragma once

namespace robot {

// Cuts every connection of this process and lets it make no new one, or lets it make them again. The services of the
// device and pictures on its disk work on, as without reception.
void cutDeviceLine(bool cut);

}  // namespace robot
