#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/date_time.h"

namespace engine {
class Json;
class Texture;
}  // namespace engine

namespace client {

struct WorkbookObject {
  std::int64_t m_lIDX = 0;
  std::array<std::string, 5> m_strExam;  // the question and four answers, quotes with a backslash in front
  std::string m_strArtworkURL;
  std::shared_ptr<engine::Texture> m_textureArtwork;  // once the screen has loaded it
};

// One set of quiz questions, made anew for each reply.
class RecvWorkbookData {
 public:
  explicit RecvWorkbookData(const engine::Json& objReply);

  std::int32_t GetGrade() const { return m_iGrade; }
  std::int32_t GetLanguage() const { return m_iLanguage; }
  std::int32_t GetCategory() const { return m_iCategory; }
  const std::vector<WorkbookObject>& GetDatas() const { return m_listDatas; }
  std::vector<WorkbookObject>& GetDatas() { return m_listDatas; }

 private:
  std::int32_t m_iGrade = 0;
  std::int32_t m_iLanguage = 0;
  std::int32_t m_iCategory = 0;
  std::vector<WorkbookObject> m_listDatas;
};

// How a solved set, or an attempt to begin one, ended. The numbers are string ids where they name texts.
struct WorkbookResult {
  std::int32_t m_iTitleStrID = 0;
  std::int32_t m_iResultFormat = 0;
  std::int32_t m_iScore = -1;  // of 100
  std::int32_t m_iRewardCount = 0;
  std::int32_t m_iTimeInfoFormat = 0;
  engine::DateTime m_dateTime{};
  std::vector<std::int32_t> m_iUserAnswer{};
  std::vector<std::int32_t> m_iRightAnswer{};
};

}  // namespace client
