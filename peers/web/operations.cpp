/*
 * Collects the operations of all groups in one map, so that a request finds its own by name.
 */
#include "peers/web/operations.h"

namespace peers {

const std::map<std::string_view, const Operation*>& allOperations() {
  // Built at the first call and then shared. It points into the groups' arrays, which therefore
  // have to live as long.
  static const auto all = [] {
    std::map<std::string_view, const Operation*> map;
    for (const auto& group : {accountOperations(), bagOperations(), feedOperations(), friendOperations(),
                              gameOperations(), mailOperations(), petOperations(), quizOperations(),
                              readyItemOperations(), shopOperations(), waterOperations()}) {
      for (const Operation& operation : group) map.emplace(operation.form.strName, &operation);
    }
    return map;
  }();
  return all;
}

}  // namespace peers
