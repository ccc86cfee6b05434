/*
 * Runs one replacement over the whole text for each parameter, so a placeholder without a
 * parameter stays as it is.
 */
#include "app/core/text_parameters.h"

#include "platform/base/text.h"

namespace Vexo::Pimlo {

std::string Apply(std::string text, const TextParameters& parameters) {
  for (const TextParameter& parameter : parameters)
    text = ReplaceAll(std::move(text), "{" + parameter.name + "}", parameter.value);
  return text;
}

}  // namespace Vexo::Pimlo
