#pragma once

// `LocaKeys` has a constant for every key of content/texts/en.json: `LocaKeys::General_Button_Ok` is
// "General_Button_Ok". The build writes them with tools/constants.cpp, so a new text needs no line here.
#include "Generated/LocaKeys.h"
