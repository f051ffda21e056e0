#pragma once

#include <cstddef>
#include <functional>
#include <utility>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"

namespace engine {
class Description;
}

namespace client {

// A column in a scrolled view, for long lists of what others have written: a row is made once it comes into sight.
// Out of sight it hides. The next list uses it again, so fill all of a row. The list's own widget is as large as all
// rows together; those that nobody has seen yet count as high as the others.
class LongList : public engine::Component {
 public:
  // fill(row, index) when a row comes into sight for the first time, so it needs copies of what it reads.
  template <class Row, class Fill>
  void Show(const engine::Ref<engine::SceneObject>& objResource, std::size_t uCount, Fill fill) {
    ShowObjects(objResource, uCount, [fill = std::move(fill)](engine::SceneObject& object, std::size_t i) {
      if (Row* row = object.get<Row>()) fill(*row, i);
    });
  }
  void Remove(std::size_t uIndex);  // one entry has gone; the others have moved up in what the rows are filled with
  void ScrollToStart();
  void ScrollToEnd();
  void ScrollTo(std::size_t uIndex);  // glides until that row is in the middle, or as near as the list's ends allow

  std::size_t Count() const { return m_uCount; }
  float RowHeight() const { return m_fUsual + m_fSpacing; }  // of those that nobody has seen yet

  static void describe(engine::Description& d);
  void onLate() override { Update(); }

 private:
  using Fill = std::function<void(engine::SceneObject& objRow, std::size_t uIndex)>;
  struct Row {
    engine::Ref<engine::SceneObject> object;
    float fHeight = 0;     // as it was last seen
    float fTop = 0;        // of its widgets, above its place
    bool bFilled = false;  // with what the list holds now
  };
  struct Sight {
    float fFrom = 0, fTo = 0;  // below the list's upper edge
    bool operator==(const Sight&) const = default;
  };

  void ShowObjects(const engine::Ref<engine::SceneObject>& objResource, std::size_t uCount, Fill funcFill);
  void OnChanged();
  Sight InSight() const;
  void Update();
  float ShowRows(const Sight& kSight);
  void FillRow(std::size_t uIndex);
  static void Place(const Row& kRow, float fFrom);
  float HeightOf(const Row& kRow) const { return (kRow.fHeight > 0 ? kRow.fHeight : m_fUsual) + m_fSpacing; }
  float Height() const;
  void TakeSize();

  engine::Ref<engine::SceneObject> m_objResource;
  Fill m_funcFill;
  std::vector<Row> m_listRow;  // those behind the last entry wait for a longer list
  std::size_t m_uCount = 0;
  float m_fSpacing = 0, m_fUsual = 0;
  Sight m_kShown;
  bool m_bChanged = false;
};

}  // namespace client
