#pragma once

#include <string>

#include "engine/render/render_system.h"
#include "engine/scene/world.h"
#include "tables/folder_table_source.h"

namespace client {

class MMOCustomActor;

// A lit place with the project's own content, where avatars can be dressed and looked at without the
// rest of the client. Time stands still but for world().step().
class AvatarStudio {
 public:
  explicit AvatarStudio(const std::string& strContent);  // the folder that the content maker filled

  engine::World& world() { return m_kWorld; }
  // In its bare skin, with its face to the viewer.
  MMOCustomActor* CreateAvatar();

 private:
  FolderTableSource m_kTables;
  engine::World m_kWorld{engine::Clock::Source::Manual};
  engine::RenderSystem m_kRender{m_kWorld};
};

}  // namespace client
