#pragma once

#include <string>

#include "app/config/currency.h"
#include "engine/entities/vocabulary.h"

namespace Vexo::Pimlo {

// The tag that puts a thing's icon among the words of a label: "<sprite name=Coins>".
std::string ToRichText(CurrencyType type);
std::string ToRichText(Dedoduva::BoosterType type);
std::string ToRichText(Dedoduva::PowerUpType type);

// A price: "900 <sprite name=Coins>", or with the icon before the amount.
std::string ToRichText(const CurrencyResource& resource);
std::string ToRichTextIconFirst(const CurrencyResource& resource);

}  // namespace Vexo::Pimlo
