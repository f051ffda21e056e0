#pragma once

#include <cstdint>
#include <string>

#include "engine/scene/component.h"

namespace engine {
class Description;
}

namespace client {

class CellMain;

// One event of a stage. It stands at its distance along the track, and keeps distance, place and name in step while the
// author changes one of them.
class CellObject : public engine::Component {
 public:
  std::int32_t m_iValidDistance = 0;  // hundredths of a unit

  CellMain* GetMain() const;
  virtual std::string CreateData() const = 0;  // its entry in the stage's text
  virtual void Stretch(float fRatio);
  void Place();
  void onFrame() override;

 protected:
  virtual std::string MakeName() const = 0;
  void SetName();

 private:
  void KeepInStep();

  std::int32_t m_iLastDistance = 0;
  float m_fLastPosition = 0;
  std::string m_strLastName;
};

}  // namespace client
