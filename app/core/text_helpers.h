#pragma once

#include <string>
#include <string_view>

#include "platform/base/text.h"

namespace Vexo::Pimlo {

// Small helpers for strings. They only know the letters of ASCII.
inline bool StartsWithUpper(std::string_view text) {
  return !text.empty() && text[0] >= 'A' && text[0] <= 'Z';
}
inline bool StartsWithLetter(std::string_view text) {
  return StartsWithUpper(text) || (!text.empty() && text[0] >= 'a' && text[0] <= 'z');
}
inline std::string MakeFirstCharUpper(std::string text) {
  if (StartsWithLetter(text) && !StartsWithUpper(text)) text[0] = static_cast<char>(text[0] - 'a' + 'A');
  return text;
}

// Puts the indent before every line.
inline std::string ApplyIndent(std::string text, const std::string& indent) {
  return indent + ReplaceAll(std::move(text), "\n", "\n" + indent);
}
// Appends the line unless the text contains it already.
inline void AppendUniqueLine(std::string& text, std::string_view line) {
  if (text.find(line) == std::string::npos) text.append(line).push_back('\n');
}

}  // namespace Vexo::Pimlo
