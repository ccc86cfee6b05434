// Writes a header of named constants from a table, so that the compiler checks the keys that the code uses.
// The build runs it as
//
//   constants content/texts/en.json LocaKeys build/dev --namespace Vexo::Pimlo --keys
//
// and gets build/dev/Generated/LocaKeys.h. The table is a JSON object of texts, numbers and truth values.

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <set>
#include <string>
#include <vector>

#include "tools/command_line/command_line.h"

namespace Vexo::Editor {
namespace {

namespace fs = std::filesystem;
using Table = nlohmann::ordered_json;

std::string Trim(const std::string& text) {
  constexpr const char* blanks = " \t\r\n";
  const std::size_t first = text.find_first_not_of(blanks);
  return first == std::string::npos ? "" : text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

std::string Quote(const std::string& text) {
  std::string quoted = "\"";
  for (const char letter : text) {
    if (letter == '"' || letter == '\\' || letter == '\n' || letter == '\r') quoted += '\\';
    quoted += letter == '\n' ? 'n' : letter == '\r' ? 'r' : letter;
  }
  return quoted + '"';
}

std::string PrefixLines(const std::string& prefix, const std::string& text) {
  std::string prefixed = prefix;
  for (const char letter : text) {
    prefixed += letter;
    if (letter == '\n') prefixed += prefix;
  }
  return prefixed;
}

bool IsKeyword(const std::string& name) {
  constexpr std::string_view keywords =
      " alignas alignof and and_eq asm auto bitand bitor bool break case catch char char8_t char16_t"
      " char32_t class co_await co_return co_yield compl concept const const_cast consteval constexpr"
      " constinit continue decltype default delete do double dynamic_cast else enum explicit export extern"
      " false float for friend goto if inline int long mutable namespace new noexcept not not_eq nullptr"
      " operator or or_eq private protected public register reinterpret_cast requires return short signed"
      " sizeof static static_assert static_cast struct switch template this thread_local throw true try"
      " typedef typeid typename union unsigned using virtual void volatile wchar_t while xor xor_eq ";
  return keywords.find(" " + name + " ") != std::string_view::npos;
}

std::string Indent(int level) { return std::string(4 * level, ' '); }

// One constant. Its type and its value are written as they stand here.
struct FieldTemplate {
  std::string fieldName, type, value;
  std::string header;       // The type needs it. It is empty for the types of the language.
  std::string metaSummary;  // the constant's documentation

  // "2nd.Tab" becomes _2nd_Tab, and "default" becomes _default.
  std::string GetSaveFieldName() const {
    std::string name = Trim(fieldName);
    std::ranges::replace_if(
        name, [](unsigned char letter) { return !std::isalnum(letter); }, '_');
    return name.empty() || std::isdigit(name.front()) || IsKeyword(name) ? "_" + name : name;
  }

  std::string ToString() const {
    const std::string summary =
        metaSummary.empty() ? "" : PrefixLines("/// ", "<summary>\n" + metaSummary + "\n</summary>") + "\n";
    return fmt::format("{}inline constexpr {} {} = {};", summary, type, GetSaveFieldName(), value);
  }
};

FieldTemplate MakeField(const std::string& key, const Table& value) {
  if (value.is_string()) return {key, "std::string_view", Quote(Trim(value)), "string_view"};
  if (value.is_number_float()) return {key, "float", value.dump() + "f"};
  if (value.is_number_integer()) return {key, value == value.get<int>() ? "int" : "long long", value.dump()};
  if (value.is_boolean()) return {key, "bool", value.dump()};
  throw std::runtime_error(Quote(key) + " is neither a text, a number nor a truth value");
}

// The text of the whole header. The constants stand in a namespace with the name `className`.
class ClassTemplate {
 public:
  ClassTemplate(std::string className, std::string nameSpace)
      : className(std::move(className)), nameSpace(std::move(nameSpace)) {}

  void AddConstants(const Table& constants, const Table& metaSummary) {
    for (const auto& [key, value] : constants.items()) {
      FieldTemplate& field = fieldTemplates.emplace_back(MakeField(key, value));
      field.metaSummary = metaSummary.value(key, "");
      if (!names.insert(field.GetSaveFieldName()).second)
        throw std::runtime_error("Two keys would both be called " + field.GetSaveFieldName());
    }
  }

  std::string ToString() const {
    std::string text = "// ReSharper disable InconsistentNaming\n#pragma once\n\n" + Includes();
    if (nameSpace.empty()) return text + Body(0);
    return fmt::format("{}namespace {}\n{{\n{}\n}}", text, nameSpace, Body(1));
  }

 private:
  std::string Includes() const {
    std::set<std::string> headers;
    std::string lines;
    for (const FieldTemplate& field : fieldTemplates)
      if (!field.header.empty() && headers.insert(field.header).second)
        lines += "#include <" + field.header + ">\n";
    return lines.empty() ? "" : lines + "\n";
  }

  std::string Body(int level) const {
    constexpr const char* notice =
        "//------------------------------------------------------------------------------\n"
        "// <auto-generated>\n"
        "//     This code was generated by Vexo.Editor.CodeGenerator\n"
        "//\n"
        "//     Changes to this file may cause incorrect behavior and will be lost if\n"
        "//     the code is regenerated.\n"
        "// </auto-generated>\n"
        "//------------------------------------------------------------------------------";
    std::string text = PrefixLines(Indent(level), notice) + "\n\n";
    text += PrefixLines(Indent(level), "namespace " + className + "\n{") + "\n";
    for (const FieldTemplate& field : fieldTemplates)
      text += PrefixLines(Indent(level + 1), field.ToString()) + "\n";
    return text + Indent(level) + "}";
  }

  std::string className, nameSpace;
  std::vector<FieldTemplate> fieldTemplates;
  std::set<std::string> names;
};

Table ReadTable(const fs::path& file) {
  std::ifstream stream(file);
  const Table table = stream ? Table::parse(stream) : Table();
  if (!table.is_object()) throw std::runtime_error(file.string() + " holds no JSON object");
  return table;
}

// A file that is right already keeps its date, so that rewording a text compiles nothing.
void WriteIfChanged(const fs::path& file, const std::string& text) {
  if (std::ifstream old(file); old && std::string(std::istreambuf_iterator<char>(old), {}) == text) return;
  fs::create_directories(file.parent_path());
  if (!(std::ofstream(file) << text << std::flush)) throw std::runtime_error("Can't write " + file.string());
  fmt::print("Generated File '{}'\n", fs::absolute(file).string());
}

namespace CodeGenerator {

void GenerateStringConstantsClass(const std::string& className, const Table& constants,
                                  const fs::path& directory, const std::string& nameSpace,
                                  const Table& metaSummary) {
  ClassTemplate classTemplate(className, nameSpace);
  classTemplate.AddConstants(constants, metaSummary);
  WriteIfChanged(directory / "Generated" / (className + ".h"), classTemplate.ToString());
}

}  // namespace CodeGenerator
}  // namespace
}  // namespace Vexo::Editor

int main(int count, char** arguments) {
  using namespace Vexo::Editor;
  fs::path table, directory, summaries;
  std::string className, nameSpace;
  bool areKeysWanted = false;
  Vexo::CommandLine line("Writes a header of named constants from a table.");
  line.Add("TABLE", table, "A JSON object; each key becomes the name of a constant");
  line.Add("NAME", className, "The name of the header, and of the namespace that holds the constants");
  line.Add("FOLDER", directory, "The header goes into its folder Generated");
  line.Add("--namespace", nameSpace, "Put all into this namespace");
  line.Add("--keys", areKeysWanted, "Let each constant hold its key instead of its value");
  line.Add("--summaries", summaries, "A JSON object with the documentation of some keys");
  line.Parse(count, arguments);
  try {
    Table constants = ReadTable(table);
    if (areKeysWanted)
      for (auto& [key, value] : constants.items()) value = key;
    const Table metaSummary = summaries.empty() ? Table::object() : ReadTable(summaries);
    CodeGenerator::GenerateStringConstantsClass(className, constants, directory, nameSpace, metaSummary);
  } catch (const std::exception& error) {
    fmt::print(stderr, "constants: {}\n", error.what());
    return 1;
  }
}
