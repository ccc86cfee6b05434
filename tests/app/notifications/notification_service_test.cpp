/*
 * Checks that a badge shows the present state of its type, even when it registers after the news
 * came. The service remembers the last count, and registering hands it to the newcomer. Badges may
 * also leave, or be destroyed without a word.
 */
#include "app/notifications/notification_service.h"

#include <gtest/gtest.h>

#include <memory>

#include "tests/support/badge.h"

namespace Vexo::Pimlo {

TEST(Badges, ALateBadgeShowsWhatHoldsNow) {
  NotificationService service;
  FakeBadge first, second, third, shop;
  service.TriggerNotification(NotificationType::Crafting, 2);
  // Without a badge there is nothing to hide, and the remembered 2 remains.
  service.HideNotification(NotificationType::Crafting);  // there has never been a badge to hide
  service.Register(NotificationType::Crafting, &first);
  service.Register(NotificationType::Shop, &shop);
  EXPECT_EQ(first.shown, "2");
  EXPECT_EQ(shop.shown, "hidden");

  // Zero is a count like others and is shown. Hiding takes a call of its own.
  service.TriggerNotification(NotificationType::Crafting, 0);
  service.Register(NotificationType::Crafting, &second);
  EXPECT_EQ(first.shown, "0");
  EXPECT_EQ(second.shown, "0");

  service.HideNotification(NotificationType::Crafting);
  service.Register(NotificationType::Crafting, &third);
  EXPECT_EQ(first.shown, "hidden");
  EXPECT_EQ(third.shown, "hidden");
}

TEST(Badges, ThoseThatLeftOrWereDestroyedAreLeftAlone) {
  NotificationService service;
  FakeBadge left, stays;
  auto destroyed = std::make_unique<FakeBadge>();
  for (FakeBadge* badge : {&left, destroyed.get(), &stays}) service.Register(NotificationType::Shop, badge);
  service.Deregister(NotificationType::Shop, &left);
  // Destroyed without Deregister: the trigger below must pass it over and still reach the badge
  // behind it.
  destroyed.reset();
  service.TriggerNotification(NotificationType::Shop, 3);
  EXPECT_EQ(left.shown, "hidden");
  EXPECT_EQ(stays.shown, "3");
}

}  // namespace Vexo::Pimlo
