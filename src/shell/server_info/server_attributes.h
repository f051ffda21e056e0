#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/xml.h"

namespace client {

// Reads the attributes of the server information one after the other. What they are to change is noted and only done
// when all of them were right.
class ServerAttributes {
 public:
  explicit ServerAttributes(engine::Xml kElement) : m_kElement(kElement) {}

  std::string Text(std::string_view strName);
  int Number(std::string_view strName);
  int ToNumber(std::string_view strName, std::string_view strText);  // of a part of that attribute
  void Later(std::function<void()> funcChange) { m_listChange.push_back(std::move(funcChange)); }

  const std::string& GetFault() const { return m_strFault; }  // the first; empty: there is none
  void Apply() const {
    for (const auto& change : m_listChange) change();
  }

 private:
  void Refuse(std::string_view strName, std::string_view strWhy);

  engine::Xml m_kElement;
  std::vector<std::function<void()>> m_listChange;
  std::string m_strFault;
};

}  // namespace client
