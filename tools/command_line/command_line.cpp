/*
 * Ties a program's variables to names on its command line and fills them in one pass. Add only
 * stores a reference to the variable, so each variable must outlive the call of Parse, which does
 * the writing. A variable whose option isn't given keeps its value. Parse comes after the last Add
 * and returns only when the whole line was understood.
 */
#include "tools/command_line/command_line.h"

#include <CLI/CLI.hpp>
#include <cstdlib>

namespace Vexo {

constexpr int longestSide = 8192;

template <class T>
static CLI::Option* AddValue(CLI::App& app, const std::string& name, T& value, const std::string& help) {
  // "FILE" must be given, while "--ticks" may be left out.
  return app.add_option(name, value, help)->required(!name.starts_with('-'));
}

// It doesn't describe itself in the help, where most ranges would only be noise.
template <class T>
static CLI::Validator Within(T least, T most) {
  return CLI::Range(least, most).description("");
}

CommandLine::CommandLine(const std::string& description) : app(std::make_unique<CLI::App>(description)) {}
// It stands here because the header only declares CLI::App, and unique_ptr needs the whole type to
// delete it.
CommandLine::~CommandLine() = default;

void CommandLine::Add(const std::string& name, bool& flag, const std::string& help) {
  app->add_flag(name, flag, help);
}

void CommandLine::Add(const std::string& name, std::string& text, const std::string& help) {
  AddValue(*app, name, text, help)->capture_default_str();
}

void CommandLine::Add(const std::string& name, std::filesystem::path& path, const std::string& help) {
  AddValue(*app, name, path, help)->type_name("PATH");
}

void CommandLine::Add(const std::string& name, std::vector<std::string>& texts, const std::string& help) {
  AddValue(*app, name, texts, help);
}

void CommandLine::Add(const std::string& name, int& number, const std::string& help, Range range) {
  AddValue(*app, name, number, help)->check(Within(range.least, range.most))->capture_default_str();
}

void CommandLine::Add(const std::string& name, std::optional<int>& number, const std::string& help,
                      Range range) {
  // Without the option the variable stays empty, which tells "not given" from any number.
  AddValue(*app, name, number, help)->check(Within(range.least, range.most));
}

void CommandLine::Add(const std::string& name, double& number, const std::string& help, Range range) {
  AddValue(*app, name, number, help)->check(Within<double>(range.least, range.most))->capture_default_str();
}

void CommandLine::Add(const std::string& name, std::vector<int>& numbers, const std::string& help,
                      Range range) {
  CLI::Option* option = AddValue(*app, name, numbers, help);
  // Each use takes a single word, split at its commas, so in "--at 3,4 FILE" the word FILE is left
  // for the next argument. The range is checked for each number.
  option->delimiter(',')->allow_extra_args(false)->type_name("INT,INT")->check(
      Within(range.least, range.most));
}

void CommandLine::Add(const std::string& name, Size& size, const std::string& help) {
  const auto read = [&size, name](const std::string& text) {
    std::istringstream stream(text);
    char cross = 0;
    // "1080x1920" gives 1080, 'x' and 1920 and ends there. "6x4cm" fails because text is left
    // after the 4.
    const bool isSize = stream >> size[0] >> cross >> size[1] && cross == 'x' && stream.eof();
    if (!isSize || std::min(size[0], size[1]) < 1 || std::max(size[0], size[1]) > longestSide)
      throw CLI::ValidationError(name, "\"" + text + "\" is no size such as 6x4 or 1080x1920");
  };
  app->add_option_function<std::string>(name, read, help)->type_name("WxH");
}

void CommandLine::Parse(int count, const char* const* arguments) {
  try {
    app->parse(count, arguments);
  } catch (const CLI::ParseError& error) {
    // CLI11 returns 0 for --help and its own codes for errors, which all become 2.
    std::exit(app->exit(error) == 0 ? 0 : 2);
  }
}

}  // namespace Vexo
