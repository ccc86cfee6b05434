#pragma once

#include "app/life/back_button_service.h"

namespace Vexo::Pimlo {

// Stands for a screen that listens to the back key, and counts the presses that reach it.
struct BackKeyCounter final : IBackButtonHandler {
  bool OnBackButtonPressed() override {
    presses++;
    return usesKey;
  }

  bool usesKey = true;  // If it is false, the key goes on to the next layer.
  int presses = 0;
};

}  // namespace Vexo::Pimlo
