#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Description;
class Json;
}  // namespace engine

namespace client {

enum class ePostType : std::int32_t { News, Coin, Heart, Jewel, Item = 11 };  // news and others carry nothing

struct PostObject {
  static void describe(engine::Description& d);

  std::int64_t m_IDX = 0;
  std::int64_t m_string_id = 0;  // of the title
  std::int32_t m_type = 0;       // an ePostType
  std::int32_t m_value = 0;
  std::string m_strNick;  // the sender, if there is one
  std::int32_t m_iItemID = 0;
};

// The mail box.
class RecvPostData {
 public:
  bool m_bNeedRefresh = true;
  std::vector<PostObject> m_listDatas;

  void SetData(const engine::Json& objReply, std::string_view strKey);
  bool IsExist(std::int64_t lIDX) const;
  void DeletePost(std::int64_t lIDX);
};

}  // namespace client
