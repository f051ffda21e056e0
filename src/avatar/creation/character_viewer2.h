#pragma once

#include "avatar/creation/creation_editor.h"
#include "records/mmo_resource_tables.h"

namespace client {

// Every cloth, preset and slider on one avatar, for those who make them. Nothing is saved.
class MMOCharacterViewer2 : public CreationEditor {
 public:
  void OnCreate() override {}

  static void describe(engine::Description& d) { CreationEditor::describe(d); }
  void onStart() override;

 protected:
  const MMOCharacterCreationTable& GetTable() const override { return m_kCharacterCreationTable; }
  bool KeepsClothes() const override { return false; }
  void Randomize(MMOUserCustomData& kRecord) const override;
  void SetUIButtons() override {}

 private:
  engine::Routine Load();

  MMOCharacterCreationTable m_kCharacterCreationTable;
};

}  // namespace client
