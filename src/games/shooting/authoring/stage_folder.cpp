/*
 * Opens stages from a content folder in a world that moves only when it is stepped, so they can be
 * changed and stored without a running game. Open gives a StageCreator functions that read and
 * write this folder's files, then steps the world once to have it load. Stretch sets a scale,
 * steps again to apply it, and saves.
 */
#include "games/shooting/authoring/stage_folder.h"

#include "engine/files/files.h"
#include "engine/scene/templates.h"
#include "games/shooting/authoring/classes.h"

namespace client {

StageFolder::StageFolder(std::string strContent) : m_strContent(std::move(strContent)) {
  RegisterStageAuthoring();
  // Of a piece of track only the places on it matter here, not its scenery.
  m_kWorld.templates().setSource([this](const std::string& strName) -> std::optional<std::string> {
    // Other templates are answered with an empty record instead of being reported as missing.
    if (!strName.starts_with("shoot/chunk/")) return "{}";
    return engine::readFile(m_strContent + "/bundles/" + strName + ".json");
  });
  // LoadData passes the world's first ChunkPlayer to the chunk holder, so one is made before any
  // stage is opened.
  m_kWorld.create("Track")->add<ChunkPlayer>();
}

std::string StageFolder::GetPath(std::int32_t iStageID) const {
  return m_strContent + "/bundles/table/" + GetStageResourceName(iStageID) + ".json";
}

StageCreator* StageFolder::Open(std::int32_t iStageID) {
  auto* stage = m_kWorld.create("Stage")->add<StageCreator>();
  stage->m_iStageID = iStageID;
  // These functions hold this folder's address, so it has to stay in place as long as they may be
  // called.
  stage->SetStore(
      {.GetStage = [this](std::int32_t iID) -> std::optional<StageData> {
         const std::optional<std::string> text = engine::readFile(GetPath(iID));
         return text ? ParseStageData(*text, GetPath(iID)) : std::nullopt;
       },
       .GetResource =
           [this](const std::string& strName) { return m_kWorld.templates().find("shoot/chunk/" + strName); },
       .Write = [this](std::int32_t iID,
                       const std::string& strText) { return engine::writeFile(GetPath(iID), strText); }});
  // A step of no time is enough to run onStart and with it LoadData. The chunk holder is set only
  // once a stage has been read, so it serves as the sign of success.
  m_kWorld.step(0);
  return stage->GetChunkMain() ? stage : nullptr;
}

bool StageFolder::Stretch(StageCreator& kStage, float fScale) {
  kStage.m_fScale = fScale;
  // The objects are stretched only in onFrame. Saved without this step, the text would pair the
  // new scale with the old layout. A scale below 1 is raised to 1 here too.
  m_kWorld.step(0);
  return kStage.SaveData();
}

}  // namespace client
