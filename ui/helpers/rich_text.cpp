/*
 * Builds label text for icons and prices. Each function here gets its tag from IconTag, so the
 * form of the tag is set in one place.
 */
#include "ui/helpers/rich_text.h"

namespace Vexo::Pimlo {

// The name goes in without quotes, just as NameOf returns it.
static std::string IconTag(const std::string& name) { return "<sprite name=" + name + ">"; }

std::string ToRichText(CurrencyType type) { return IconTag(NameOf(type)); }
std::string ToRichText(Dedoduva::BoosterType type) { return IconTag(NameOf(type)); }
std::string ToRichText(Dedoduva::PowerUpType type) { return IconTag(NameOf(type)); }

std::string ToRichText(const CurrencyResource& resource) {
  return std::to_string(resource.amount) + " " + ToRichText(resource.type);
}

std::string ToRichTextIconFirst(const CurrencyResource& resource) {
  return ToRichText(resource.type) + " " + std::to_string(resource.amount);
}

}  // namespace Vexo::Pimlo
