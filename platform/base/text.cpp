#include "platform/base/text.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>

namespace Vexo {

static char LowerLetter(char letter) {
  return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter - 'A' + 'a') : letter;
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  std::size_t begin = 0;
  for (std::size_t end; (end = text.find(separator, begin)) != std::string_view::npos; begin = end + 1)
    parts.push_back(text.substr(begin, end - begin));
  parts.push_back(text.substr(begin));
  return parts;
}

std::string_view Trim(std::string_view text) {
  constexpr std::string_view blanks = " \t\r\n";
  const std::size_t begin = text.find_first_not_of(blanks);
  if (begin == std::string_view::npos) return {};
  return text.substr(begin, text.find_last_not_of(blanks) - begin + 1);
}

std::string ToLower(std::string_view text) {
  std::string lower(text);
  std::transform(lower.begin(), lower.end(), lower.begin(), LowerLetter);
  return lower;
}

bool EqualIgnoringCase(std::string_view a, std::string_view b) {
  return a.size() == b.size() && std::equal(a.begin(), a.end(), b.begin(), [](char left, char right) {
           return LowerLetter(left) == LowerLetter(right);
         });
}

std::optional<std::int64_t> ParseWhole(std::string_view text) {
  if (!text.empty() && text.front() == '+') text.remove_prefix(1);
  std::int64_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return number;
}

std::string ReplaceAll(std::string text, std::string_view from, std::string_view to) {
  if (from.empty()) return text;
  for (std::size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
    text.replace(at, from.size(), to);
  return text;
}

template <class Number>
static std::string ShortestText(Number number) {
  if (std::isnan(number)) return "NaN";
  if (std::isinf(number)) return number > 0 ? "Infinity" : "-Infinity";
  std::array<char, 64> buffer;
  const auto [end, error] = std::to_chars(buffer.data(), buffer.data() + buffer.size(), number);
  std::string text(buffer.data(), end);
  if (text.find_first_of(".e") == std::string::npos) text += ".0";
  return text;
}

std::string NumberText(float number) { return ShortestText(number); }
std::string NumberText(double number) { return ShortestText(number); }

struct Culture {
  std::string_view code;
  std::string_view groupSeparator;
};

// French groups with a narrow no-break space.
static constexpr std::array<Culture, 9> cultures{{{"en-US", ","},
                                                  {"de-DE", "."},
                                                  {"fr-FR", "\u202F"},
                                                  {"nl-NL", "."},
                                                  {"it-IT", "."},
                                                  {"es-ES", "."},
                                                  {"es-MX", ","},
                                                  {"pt-PT", "\u00A0"},
                                                  {"pt-BR", "."}}};

std::string GroupDigits(std::int64_t number, std::string_view culture) {
  std::string_view separator;
  for (const Culture& known : cultures)
    if (known.code == culture) separator = known.groupSeparator;
  const std::string digits = std::to_string(number);
  const std::size_t first = number < 0 ? 1 : 0;
  std::string grouped = digits.substr(0, first);
  for (std::size_t i = first; i < digits.size(); i++) {
    if (i > first && (digits.size() - i) % 3 == 0) grouped += separator;
    grouped += digits[i];
  }
  return grouped;
}

static constexpr std::string_view base64Letters =
    "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::optional<std::string> DecodeBase64(std::string_view text) {
  std::string letters;
  for (char letter : text)
    if (letter != '\n' && letter != '\r' && letter != ' ' && letter != '\t') letters += letter;
  if (letters.size() % 4 != 0) return std::nullopt;
  std::size_t padding = 0;
  while (padding < 2 && !letters.empty() && letters.back() == '=') {
    letters.pop_back();
    padding++;
  }

  std::string bytes;
  bytes.reserve(letters.size() * 3 / 4);
  std::uint32_t bits = 0;
  int count = 0;
  for (char letter : letters) {
    const std::size_t value = base64Letters.find(letter);
    if (value == std::string_view::npos) return std::nullopt;
    bits = bits << 6 | static_cast<std::uint32_t>(value);
    count += 6;
    if (count < 8) continue;
    count -= 8;
    bytes += static_cast<char>(bits >> count & 0xff);
  }
  return bytes;
}

std::string EncodeBase64(std::string_view bytes) {
  std::string text;
  for (std::size_t i = 0; i < bytes.size(); i += 3) {
    std::uint32_t bits = 0;
    for (std::size_t k = 0; k < 3; k++)
      bits = bits << 8 | (i + k < bytes.size() ? static_cast<unsigned char>(bytes[i + k]) : 0u);
    for (std::size_t k = 0; k < 4; k++)
      text += i + k <= bytes.size() ? base64Letters[bits >> (18 - 6 * k) & 63] : '=';
  }
  return text;
}

std::string EscapeUrl(std::string_view text) {
  constexpr std::string_view hex = "0123456789ABCDEF";
  std::string escaped;
  for (char letter : text) {
    const auto byte = static_cast<unsigned char>(letter);
    const char lower = LowerLetter(letter);
    if ((lower >= 'a' && lower <= 'z') || (letter >= '0' && letter <= '9') ||
        std::string_view("-_.!*()").find(letter) != std::string_view::npos) {
      escaped += letter;
    } else if (letter == ' ') {
      escaped += '+';
    } else {
      escaped += {'%', hex[byte >> 4], hex[byte & 15]};
    }
  }
  return escaped;
}

}  // namespace Vexo
