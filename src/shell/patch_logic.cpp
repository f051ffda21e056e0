#include "shell/patch_logic.h"

#include <algorithm>

#include "shell/bundles/bundle_manager.h"
#include "shell/string_ids.h"
#include "tables/string_manager.h"

namespace client {

void PatchLogic::StartPatchReal() {
  BundleManager::LoadInfoGlobal([self = engine::Ref(this)](const BundleInfo& kInfo) {
    if (!self || self->GetIsDone()) return;
    self->m_kInfo = kInfo;
    self->run(self->CoLoadBundle());
  });
}

// The list holds its two versions as well.
int PatchLogic::CountFiles() const { return std::max(static_cast<int>(m_kInfo.size()) - 2, 0); }

void PatchLogic::OnNewContent() { SetPatchDesc(StringManager::GetString(string_id::GettingContent)); }

}  // namespace client
