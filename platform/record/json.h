#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace Vexo {

// A JSON value as a tree. Objects keep the order of their members.
class Json {
 public:
  using List = std::vector<Json>;
  using Object = std::vector<std::pair<std::string, Json>>;

  Json() = default;
  Json(bool truth) : value(truth) {}
  Json(int number) : value(std::int64_t{number}) {}
  Json(std::int64_t number) : value(number) {}
  Json(double number) : value(number) {}
  Json(std::string text) : value(std::move(text)) {}
  Json(const char* text) : value(std::string(text)) {}
  Json(List list) : value(std::move(list)) {}
  Json(Object object) : value(std::move(object)) {}

  // Throws when the text is not valid JSON. The error names the text by `source`.
  static Json Parse(std::string_view text, std::string_view source = "JSON");

  bool IsNull() const { return value.index() == 0; }
  const bool* AsTruth() const { return std::get_if<bool>(&value); }
  const std::int64_t* AsWhole() const { return std::get_if<std::int64_t>(&value); }
  const double* AsFraction() const { return std::get_if<double>(&value); }
  const std::string* AsText() const { return std::get_if<std::string>(&value); }
  const List* AsList() const { return std::get_if<List>(&value); }
  const Object* AsObject() const { return std::get_if<Object>(&value); }
  List* AsList() { return std::get_if<List>(&value); }
  Object* AsObject() { return std::get_if<Object>(&value); }
  // Returns a word for messages, such as "a number" or "text".
  std::string_view KindName() const;

  // Returns null when this is not an object or has no such member.
  const Json* Find(std::string_view key) const;
  // Adds the member if it is missing. A null value becomes an object first.
  Json& operator[](std::string_view key);

  // Writes the value without spaces, or indented for people to read.
  std::string Text(bool indented = false) const;
  bool operator==(const Json&) const = default;

 private:
  std::variant<std::monostate, bool, std::int64_t, double, std::string, List, Object> value;
};

bool IsJsonValid(std::string_view text);
void AppendJsonText(std::string& out, std::string_view text);

}  // namespace Vexo
