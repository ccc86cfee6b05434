#pragma once

#include <string>

#include "platform/device/phone.h"
#include "platform/services/local.h"

namespace Vexo {

// The port that opens the store's page on which the player rates the game.
class RatingPage {
 public:
  virtual ~RatingPage() = default;
  virtual void Open(const std::string& storeUrl) = 0;
};

// The embedded implementation lets the phone open the address.
class LocalRatingPage final : public RatingPage {
 public:
  LocalRatingPage(LocalServices& services, Phone& phone) : services(services), phone(phone) {}

  void Open(const std::string& storeUrl) override {
    services.Note("RatingPage.Open " + storeUrl);
    phone.OpenUrl(storeUrl);
  }

 private:
  LocalServices& services;
  Phone& phone;
};

}  // namespace Vexo
