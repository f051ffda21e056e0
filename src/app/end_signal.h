#pragma once

namespace client {

// Hears that the client shall end: its terminal closes, or the system asks for it. From its making on such a signal no
// longer ends the process at once, so that everything can be saved.
class EndSignal {
 public:
  EndSignal();
  ~EndSignal();
  EndSignal(const EndSignal&) = delete;
  EndSignal& operator=(const EndSignal&) = delete;

  bool heard() const;
};

}  // namespace client
