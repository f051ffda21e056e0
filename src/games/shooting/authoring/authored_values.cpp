/*
 * Turns authored values into the stage's text, numbers with few decimals and lists with one entry
 * a line.
 */
#include "games/shooting/authoring/authored_values.h"

#include <cmath>

namespace client {

double GetShortNumber(float fValue) {
  constexpr int kMostDecimals = 6;
  const IFloat wanted = IFloat::Create(fValue);
  double factor = 1;
  // Takes the first rounding that gives the same IFloat: 0.55 is tried as 1, then 0.6, then 0.55.
  for (int decimals = 0; decimals <= kMostDecimals; ++decimals, factor *= 10) {
    const double number = std::nearbyint(fValue * factor) / factor;
    if (IFloat::Create(static_cast<float>(number)) == wanted) return number + 0.0;  // no -0
  }
  return fValue;
}

std::string WriteLines(const std::vector<std::string>& listEntry, int iIndent) {
  const std::string line = "\n" + std::string(static_cast<std::size_t>(iIndent), ' ');
  std::string text = "[";
  // Beyond the opening bracket there is already an entry, so a comma is due.
  for (const std::string& entry : listEntry) text += (text.size() > 1 ? "," : "") + line + entry;
  return text + "]";
}

}  // namespace client
