#pragma once

#include <string>

#include "app/config/currency.h"
#include "engine/entities/game_terms.h"

namespace Vexo::Pimlo {

// These return the tag that shows an icon within the text of a label, such as "<sprite name=Coins>".
std::string ToRichText(CurrencyType type);
std::string ToRichText(Dedoduva::BoosterType type);
std::string ToRichText(Dedoduva::PowerUpType type);

// These format a price as "900 <sprite name=Coins>", or with the icon before the amount.
std::string ToRichText(const CurrencyResource& resource);
std::string ToRichTextIconFirst(const CurrencyResource& resource);

}  // namespace Vexo::Pimlo
