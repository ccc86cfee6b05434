#pragma once

#include <bit>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/entities/vocabulary.h"

namespace Vexo::Dedoduva {

// A Shape is a set of cells of the board, stored as bits: cell (x, y) is bit 8 y + x. This makes it fast to
// compare whole boards.
class Shape {
 public:
  constexpr Shape() = default;
  explicit constexpr Shape(std::uint64_t bits) : bits(bits) {}
  // Reads rows of 8 characters from north to south; the last one is the board's lowest row. 'X' is a cell of
  // the shape and '-' is not. Rows missing at the beginning are empty, so "-----XXX" is three in a row.
  explicit Shape(std::string_view pattern);
  explicit Shape(const std::vector<Cell>& cells);

  std::uint64_t GetBitField() const { return bits; }
  bool IsSet() const { return bits != 0; }
  int CountSetBits() const { return std::popcount(bits); }
  bool HasTokenAt(Cell cell) const { return (bits & Bit(cell)) != 0; }
  void SetToken(Cell cell) { bits |= Bit(cell); }
  void ResetToken(Cell cell) { bits &= ~Bit(cell); }
  // Returns the cells row by row from the south.
  std::vector<Cell> GeneratePositions() const;

  // These describe the bounding box of the cells. An empty shape has the size 0 and lies at (-1, -1).
  Cell GetPosition() const { return {GetPosX(), GetPosY()}; }
  int GetPosX() const { return IsSet() ? std::countr_zero(Columns()) : -1; }
  int GetPosY() const { return IsSet() ? std::countr_zero(bits) / 8 : -1; }
  int GetWidth() const { return IsSet() ? 32 - std::countl_zero(Columns()) - GetPosX() : 0; }
  int GetHeight() const { return IsSet() ? 8 - std::countl_zero(bits) / 8 - GetPosY() : 0; }
  // Returns the shape with the south-west corner of its box at `corner`. All of it must fit on the board.
  Shape MovedTo(Cell corner) const;

  // Tells whether all cells of `other` are set here. It is false if `other` is empty.
  bool Contains(Shape other) const { return other.IsSet() && (other.bits & ~bits) == 0; }
  // Returns all corners to which the pattern can be moved so that this shape contains it.
  Shape FindPlacements(Shape pattern) const;
  // Returns the pattern at the first of those corners, searching from west to east and then from south to
  // north. The result is empty when it fits nowhere.
  Shape Match(Shape pattern) const;

  Shape operator|(Shape other) const { return Shape(bits | other.bits); }
  Shape operator&(Shape other) const { return Shape(bits & other.bits); }
  Shape operator~() const { return Shape(~bits); }
  bool operator==(const Shape&) const = default;

  // Returns the shape as rows of text, the northern one first.
  std::string ToString() const;

 private:
  static constexpr std::uint64_t Bit(Cell cell) { return std::uint64_t{1} << (8 * cell.y + cell.x); }
  std::uint32_t Columns() const;

  std::uint64_t bits = 0;
};

// Visits the cells column by column, each from the south, until the visitor answers true.
template <class Visitor>
bool VisitCells(Shape shape, Visitor visit) {
  constexpr std::uint64_t column = 0x0101010101010101;
  for (int x = 0; x < 8; ++x)
    for (std::uint64_t rest = shape.GetBitField() & column << x; rest != 0; rest &= rest - 1)
      if (visit(Cell{x, std::countr_zero(rest) / 8})) return true;
  return false;
}

}  // namespace Vexo::Dedoduva
