#pragma once

#include <functional>
#include <string>
#include <utility>

#include "engine/core/ref.h"

// What callers hand over to hear how something ended. Any of them may be empty.
namespace client {

using CommonCallBack = std::function<void()>;
using CommonCallBackInt = std::function<void(int iResult)>;
using CommonCallBackBool = std::function<void(bool bValue)>;
using CommonCallBackString = std::function<void(const std::string& strText)>;

// Runs a callback if there is one.
template <class... Args, class... Values>
void Call(const std::function<void(Args...)>& func, Values&&... values) {
  if (func) func(std::forward<Values>(values)...);
}

// A callback to a method that does nothing once its object is gone. Given values come before the callback's own.
template <class T, class Method, class... Given>
auto IfAlive(T* kObject, Method method, Given... given) {
  return [object = engine::Ref<T>(kObject), method, given...](const auto&... values) {
    if (object) ((*object).*method)(given..., values...);
  };
}

}  // namespace client
