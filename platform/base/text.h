#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Vexo {

// Small helpers for strings: splitting, comparing, formatting numbers and encoding.

std::vector<std::string_view> Split(std::string_view text, char separator);
std::string_view Trim(std::string_view text);
// These two change or ignore the case of ASCII letters only.
std::string ToLower(std::string_view text);
bool EqualIgnoringCase(std::string_view a, std::string_view b);
// Returns nothing unless the entire text is an integer.
std::optional<std::int64_t> ParseWhole(std::string_view text);
std::string ReplaceAll(std::string text, std::string_view from, std::string_view to);

// Returns the shortest text that reads back as the same value, in any locale. A whole number gives "1.0".
std::string NumberText(float number);
std::string NumberText(double number);

// Returns "1,200,000" with the separators of a culture such as "en-US" or "de-DE". An unknown culture gets
// none.
std::string GroupDigits(std::int64_t number, std::string_view culture);

// Returns nothing when the text is not Base64.
std::optional<std::string> DecodeBase64(std::string_view text);
std::string EncodeBase64(std::string_view bytes);

// Uses form encoding, in which a space becomes "+".
std::string EscapeUrl(std::string_view text);

}  // namespace Vexo
