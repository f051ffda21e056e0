/*
 * Repeats loading the list and the bundles in a routine until GetIsDone holds; StartPatchReal only
 * starts that routine, so its caller has to poll GetIsDone.
 */
#include "shell/patch_logic.h"

#include <algorithm>

#include "shell/string_ids.h"
#include "tables/string_manager.h"

namespace client {

void PatchLogic::StartPatchReal() { run(Patch()); }

engine::Routine PatchLogic::Patch() {
  while (!GetIsDone()) {
    co_await CoLoadInfo();
    co_await CoLoadBundle();
  }
}

// The list holds its two versions as well.
int PatchLogic::CountFiles() const { return std::max(static_cast<int>(m_kInfo.size()) - 2, 0); }

void PatchLogic::OnNewContent() { SetPatchDesc(StringManager::GetString(string_id::GettingContent)); }

}  // namespace client
