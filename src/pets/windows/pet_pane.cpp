/*
 * Shows a pet's figure, name and description from its table row, with the name passed in by the
 * derived pane.
 */
#include "pets/windows/pet_pane.h"

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "pets/windows/mmo_pet_model_viewer.h"
#include "tables/data_rows.h"
#include "ui/windows/label_text.h"

namespace client {

void PetPane::describe(engine::Description& d) {
  d.child("Group_Model", &PetPane::m_kModelViewer);
  d.child("Group_Info/Label_Name", &PetPane::m_labelName);
  d.child("Group_Info/Label_Description", &PetPane::m_labelDescription);
}

void PetPane::ShowPet(const Data_Actor& kItemData, std::string_view strName) {
  // Stored as a pointer for derived panes to read later, so the row must outlive its display here.
  m_kItemData = &kItemData;
  if (m_kModelViewer) m_kModelViewer->SetItemModelViewer(kItemData.ID);
  SetLabelText(m_labelName, strName);
  SetLabelText(m_labelDescription, kItemData.DescID);
}

}  // namespace client
