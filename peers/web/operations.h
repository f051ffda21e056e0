#pragma once

#include <map>
#include <span>
#include <string_view>

#include "net/web/web_operations.h"

namespace peers {

class Call;

// One operation of the web server: its form, which the client has too, and what it does. An
// operation refuses with require(); else the reply is sent with call.result.
struct Operation {
  const client::WebOperation& form;
  void (*run)(Call& call);
};

const std::map<std::string_view, const Operation*>& allOperations();  // by name

// Each group stands in a file of its own.
std::span<const Operation> accountOperations();
std::span<const Operation> bagOperations();
std::span<const Operation> feedOperations();
std::span<const Operation> friendOperations();
std::span<const Operation> gameOperations();
std::span<const Operation> mailOperations();
std::span<const Operation> petOperations();
std::span<const Operation> quizOperations();
std::span<const Operation> readyItemOperations();
std::span<const Operation> shopOperations();
std::span<const Operation> waterOperations();

}  // namespace peers
