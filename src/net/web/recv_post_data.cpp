/*
 * Holds the mail box and lets callers look up or remove a mail by its number. SetData replaces the
 * whole list from the reply and passes the number of mails on to RecvGlobalData; DeletePost
 * changes the list alone.
 */
#include "net/web/recv_post_data.h"

#include <algorithm>

#include "engine/core/text.h"
#include "net/web/recv_global_data.h"
#include "net/web/reply_reader.h"

namespace client {

void PostObject::describe(engine::Description& d) {
  d.field("idx", &PostObject::m_IDX)
      .field("str_type", &PostObject::m_string_id)
      .field("type", &PostObject::m_type)
      .field("value", &PostObject::m_value)
      .field("name", &PostObject::m_strNick)
      .field("item_id", &PostObject::m_iItemID);
}

void RecvPostData::SetData(const engine::Json& objReply, std::string_view strKey) {
  m_bNeedRefresh = false;
  m_listDatas = ReadRecords<PostObject>(objReply[strKey]);
  for (PostObject& post : m_listDatas) {
    // resize takes bytes, so the limit in characters is first turned into the byte length of that
    // many characters.
    post.m_strNick.resize(engine::firstCharacters(post.m_strNick, kLongestTyped).size());
  }
  // An empty list leaves the number that the login told.
  const std::size_t count = objReply[strKey].size();
  // Counts the elements as sent, also those that ReadRecords leaves out for not being objects.
  if (count > 0) RecvGlobalData::Instance().m_iMailCount = static_cast<std::int32_t>(count);
}

bool RecvPostData::IsExist(std::int64_t lIDX) const {
  return std::any_of(m_listDatas.begin(), m_listDatas.end(), [lIDX](const auto& post) { return post.m_IDX == lIDX; });
}

void RecvPostData::DeletePost(std::int64_t lIDX) {
  const auto found =
      std::find_if(m_listDatas.begin(), m_listDatas.end(), [lIDX](const auto& post) { return post.m_IDX == lIDX; });
  if (found != m_listDatas.end()) m_listDatas.erase(found);
}

}  // namespace client
