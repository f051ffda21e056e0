#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "games/shooting/authoring/cell_object.h"

namespace client {

// Holds the events of one kind, in the order in which the track reaches them.
class CellMain : public engine::Component {
 public:
  std::vector<CellObject*> GetSorted() const;  // the active ones
  void Sort();
  void ChangeScale(float fScale);

  static void describe(engine::Description& d);
  void onFrame() override;

 protected:
  void LineUp();

  float m_fLastScale = 1;

 private:
  std::size_t m_iCount = 0;
};

template <class Object>
class CellHolder : public CellMain {
 public:
  template <class Record>
  void SetObjects(const std::vector<Record>& listRecord, float fScale) {
    m_fLastScale = fScale;
    for (const Record& record : listRecord) {
      world().create("Cell", &object())->template add<Object>()->SetObject(record);
    }
    LineUp();
  }
};

}  // namespace client
