#include "platform/base/type_name.h"

#include <cxxabi.h>

#include <cstdlib>
#include <mutex>
#include <typeindex>
#include <unordered_map>

namespace Vexo {

static std::string MakeSimpleName(const std::type_info& type) {
  int status = 0;
  char* demangled = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
  std::string name = status == 0 ? demangled : type.name();
  std::free(demangled);

  std::string simple;
  int depth = 0;
  for (char letter : name) {
    if (letter == '<') depth++;
    if (depth == 0) simple += letter;
    if (letter == '>') depth--;
  }
  const std::size_t colon = simple.rfind("::");
  return colon == std::string::npos ? simple : simple.substr(colon + 2);
}

const std::string& TypeName(const std::type_info& type) {
  static std::mutex mutex;
  static std::unordered_map<std::type_index, std::string> names;
  std::lock_guard lock(mutex);
  std::string& name = names[type];
  if (name.empty()) name = MakeSimpleName(type);
  return name;
}

}  // namespace Vexo
