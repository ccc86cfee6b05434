#include "engine/rules/shape.h"

#include "platform/base/error.h"

namespace Vexo::Dedoduva {

Shape::Shape(std::string_view pattern) {
  // The last character is the eastern end of the southern row.
  const int count = static_cast<int>(pattern.size());
  if (count > 64) throw Error("A pattern has at most 64 characters");
  for (int i = 0; i < count; ++i) {
    const char character = pattern[static_cast<std::size_t>(i)];
    const int place = 64 - count + i;
    if (character == 'X' || character == 'x')
      SetToken({place % 8, 7 - place / 8});
    else if (character != '-')
      throw Error(std::string("Invalid bit field character: ") + character);
  }
}

Shape::Shape(const std::vector<Cell>& cells) {
  for (Cell cell : cells) SetToken(cell);
}

std::vector<Cell> Shape::GeneratePositions() const {
  std::vector<Cell> cells;
  for (std::uint64_t rest = bits; rest != 0; rest &= rest - 1) {
    const int place = std::countr_zero(rest);
    cells.push_back({place % 8, place / 8});
  }
  return cells;
}

Shape Shape::MovedTo(Cell corner) const {
  if (!IsSet()) return *this;
  const int shift = 8 * (corner.y - GetPosY()) + corner.x - GetPosX();
  return Shape(shift >= 0 ? bits << shift : bits >> -shift);
}

Shape Shape::FindPlacements(Shape pattern) const {
  if (!pattern.IsSet()) return {};
  // Corners at which the box lies on the board...
  const std::uint64_t row = 0xffu >> (pattern.GetWidth() - 1);
  std::uint64_t corners = row * 0x0101010101010101 & ~std::uint64_t{0} >> 8 * (pattern.GetHeight() - 1);
  // ...and where each of its cells is set.
  for (std::uint64_t rest = pattern.MovedTo({0, 0}).bits; rest != 0; rest &= rest - 1)
    corners &= bits >> std::countr_zero(rest);
  return Shape(corners);
}

Shape Shape::Match(Shape pattern) const {
  Shape match;
  VisitCells(FindPlacements(pattern), [&](Cell corner) {
    match = pattern.MovedTo(corner);
    return true;
  });
  return match;
}

std::string Shape::ToString() const {
  std::string text;
  for (int y = 7; y >= 0; --y) {
    text += '\n';
    for (int x = 0; x < 8; ++x) text += HasTokenAt({x, y}) ? 'X' : '-';
  }
  return text;
}

std::uint32_t Shape::Columns() const {
  std::uint64_t columns = bits | bits >> 32;
  columns |= columns >> 16;
  columns |= columns >> 8;
  return static_cast<std::uint32_t>(columns & 0xff);
}

}  // namespace Vexo::Dedoduva
