#include "peers/web/operations.h"

#include <map>

namespace peers {

const Operation* findOperation(std::string_view name) {
  static const auto all = [] {
    std::map<std::string_view, const Operation*> map;
    for (const auto& group :
         {accountOperations(), bagOperations(), feedOperations(), friendOperations(), gameOperations(),
          mailOperations(), petOperations(), quizOperations(), readyItemOperations(), shopOperations(),
          waterOperations()}) {
      for (const Operation& operation : group) map.emplace(operation.form.strName, &operation);
    }
    return map;
  }();
  const auto found = all.find(name);
  return found != all.end() ? found->second : nullptr;
}

}  // namespace peers
