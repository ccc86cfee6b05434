#include "platform/record/json.h"

#include <fmt/format.h>

#include <limits>
#include <nlohmann/json.hpp>

#include "platform/base/error.h"
#include "platform/base/text.h"

namespace Vexo {

// Receives the parser's steps and builds the tree.
class JsonBuilder {
 public:
  static constexpr std::size_t maxDepth = 200;  // far above any real document; protects the stack

  Json root;
  std::string problem;

  bool null() { return Put({}); }
  bool boolean(bool truth) { return Put(truth); }
  bool number_integer(std::int64_t number) { return Put(number); }
  bool number_unsigned(std::uint64_t number) {
    if (number > std::uint64_t{std::numeric_limits<std::int64_t>::max()})
      return Put(static_cast<double>(number));
    return Put(static_cast<std::int64_t>(number));
  }
  bool number_float(double number, const std::string&) { return Put(number); }
  bool string(std::string& text) { return Put(std::move(text)); }
  bool binary(nlohmann::json::binary_t&) { return false; }
  bool key(std::string& text) {
    nextKey = std::move(text);
    return true;
  }
  bool start_object(std::size_t) {
    Json::Object members;
    members.reserve(4);  // most objects are small; growing from one by one would cost a third of the time
    return Open(std::move(members));
  }
  bool start_array(std::size_t) { return Open(Json::List()); }
  bool end_object() { return Close(); }
  bool end_array() { return Close(); }
  bool parse_error(std::size_t, const std::string&, const nlohmann::detail::exception& error) {
    problem = error.what();
    return false;
  }

 private:
  Json& Place(Json value) {
    if (open.empty()) return root = std::move(value);
    if (Json::List* list = open.back()->AsList()) return list->emplace_back(std::move(value));
    return open.back()->AsObject()->emplace_back(std::move(nextKey), std::move(value)).second;
  }
  bool Put(Json value) {
    Place(std::move(value));
    return true;
  }
  bool Open(Json value) {
    if (open.size() == maxDepth) {
      problem = "nested too deeply";
      return false;
    }
    open.push_back(&Place(std::move(value)));
    return true;
  }
  bool Close() {
    open.pop_back();
    return true;
  }

  // An open container is the last element of the one before, so nothing is added that could move it.
  std::vector<Json*> open;
  std::string nextKey;
};

// "[json.exception.parse_error.101] parse error at line 2, column 7: …" without its number.
static std::string ReadableProblem(const std::string& problem) {
  const std::size_t bracket = problem.find("] ");
  return bracket == std::string::npos ? problem : problem.substr(bracket + 2);
}

Json Json::Parse(std::string_view text, std::string_view source) {
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
  JsonBuilder builder;
  if (!nlohmann::json::sax_parse(text, &builder))
    throw Error(fmt::format("{}: {}", source, ReadableProblem(builder.problem)));
  return std::move(builder.root);
}

bool IsJsonValid(std::string_view text) { return nlohmann::json::accept(text); }

std::string_view Json::KindName() const {
  constexpr std::string_view names[] = {"nothing", "a truth value", "a whole number", "a number",
                                        "text",    "a list",        "an object"};
  return names[value.index()];
}

const Json* Json::Find(std::string_view key) const {
  if (const Object* object = AsObject())
    for (const auto& [name, member] : *object)
      if (name == key) return &member;
  return nullptr;
}

Json& Json::operator[](std::string_view key) {
  if (IsNull()) value = Object();
  Object* object = AsObject();
  if (!object) throw Error(fmt::format("No member \"{}\": {} is no object", key, KindName()));
  for (auto& [name, member] : *object)
    if (name == key) return member;
  return object->emplace_back(std::string(key), Json()).second;
}

void AppendJsonText(std::string& out, std::string_view text) {
  out += '"';
  for (char letter : text) {
    switch (letter) {
      case '"':
        out += "\\\"";
        break;
      case '\\':
        out += "\\\\";
        break;
      case '\n':
        out += "\\n";
        break;
      case '\r':
        out += "\\r";
        break;
      case '\t':
        out += "\\t";
        break;
      default:
        if (static_cast<unsigned char>(letter) < 0x20)
          out += fmt::format("\\u{:04x}", static_cast<int>(letter));
        else
          out += letter;
    }
  }
  out += '"';
}

struct JsonPrinter {
  std::string& out;
  bool indented;
  int depth = 0;

  void Print(const Json& json) {
    if (const bool* truth = json.AsTruth()) {
      out += *truth ? "true" : "false";
    } else if (const std::int64_t* whole = json.AsWhole()) {
      out += std::to_string(*whole);
    } else if (const double* fraction = json.AsFraction()) {
      out += NumberText(*fraction);
    } else if (const std::string* text = json.AsText()) {
      AppendJsonText(out, *text);
    } else if (const Json::List* list = json.AsList()) {
      PrintAll('[', ']', *list, [&](const Json& element) { Print(element); });
    } else if (const Json::Object* object = json.AsObject()) {
      PrintAll('{', '}', *object, [&](const auto& member) {
        AppendJsonText(out, member.first);
        out += indented ? ": " : ":";
        Print(member.second);
      });
    } else {
      out += "null";
    }
  }

  template <class Elements, class PrintOne>
  void PrintAll(char begin, char end, const Elements& elements, PrintOne printOne) {
    out += begin;
    depth++;
    bool first = true;
    for (const auto& element : elements) {
      if (!first) out += ',';
      first = false;
      NewLine();
      printOne(element);
    }
    depth--;
    if (!first) NewLine();
    out += end;
  }

  void NewLine() {
    if (!indented) return;
    out += '\n';
    out.append(static_cast<std::size_t>(depth) * 2, ' ');
  }
};

std::string Json::Text(bool indented) const {
  std::string out;
  JsonPrinter{out, indented}.Print(*this);
  return out;
}

}  // namespace Vexo
