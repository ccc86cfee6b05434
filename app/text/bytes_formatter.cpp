#include "app/text/bytes_formatter.h"

#include <array>
#include <cmath>

#include "platform/base/text.h"

namespace Vexo::Pimlo {

std::string BytesFormatter::GetString(std::int64_t bytes, std::string_view culture) {
  static constexpr std::array<std::string_view, 4> units{"Bytes", "KB", "MB", "GB"};
  double size = static_cast<double>(bytes);
  std::size_t unit = 0;
  for (; size >= 1024 && unit + 1 < units.size(); unit++) size /= 1024;
  const std::int64_t tenths = std::llround(size * 10);
  // Cultures that do not group digits with a comma use the comma as their decimal point.
  const char* point = GroupDigits(1000, culture) == "1,000" ? "." : ",";
  return GroupDigits(tenths / 10, culture) + point + std::to_string(tenths % 10) + " " +
         std::string(units[unit]);
}

}  // namespace Vexo::Pimlo
