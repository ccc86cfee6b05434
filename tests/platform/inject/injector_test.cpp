/*
 * Binds small services in a Container and checks how they are made, filled, hidden, released and
 * reported when missing. The container fills an object by calling its Inject, where a plain call
 * asks for something that must be bound and Optional accepts its absence. Raw pointers only borrow
 * a service, while a shared_ptr holds it, and the tests watch lifetimes through weak_ptr.
 */
#include "platform/inject/injector.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/base/error.h"

namespace Vexo {

struct IStore {
  virtual ~IStore() = default;
};
struct IShop {
  virtual ~IShop() = default;
  // Gives the second base some data: a pointer not adjusted to that base would not read 3 here.
  int prices = 3;
};

struct Cashier;

struct CornerShop : IStore, IShop {
  Cashier* cashier = nullptr;
  // Optional, because GetShared makes a shop below where no Cashier is bound.
  void Inject(Injector& i) { i.Optional(cashier); }
};

struct Cashier {
  IStore* store = nullptr;
  IShop* shop = nullptr;
  Container* container = nullptr;
  void Inject(Injector& i) {
    // The container offers itself without having been bound.
    i(container);
    i.Optional(store, shop);
  }
};

TEST(Container, FillsServicesThatNameEachOther) {
  Container container;
  container.Bind<IStore, IShop>().To<CornerShop>();
  container.Bind<Cashier>();
  const IShop* shop = container.Get<IShop>();
  const Cashier* cashier = container.Get<Cashier>();
  EXPECT_EQ(cashier->shop, shop);
  EXPECT_EQ(cashier->shop->prices, 3);  // through the second of two bases
  // Casting back from the store shows that both interfaces lead to one shop, and that the circle
  // closes on the same cashier.
  EXPECT_EQ(dynamic_cast<const CornerShop*>(cashier->store)->cashier, cashier);
  EXPECT_EQ(cashier->container, &container);
}

TEST(Container, FillingAgainSeesThePresentServices) {
  Container container;
  const auto first = std::make_shared<CornerShop>(), second = std::make_shared<CornerShop>();
  container.BindValue<IStore>(first);
  const auto cashier = container.Create<Cashier>();
  EXPECT_EQ(cashier->store, first.get());
  EXPECT_EQ(cashier->shop, nullptr);

  container.BindValue<IStore>(second);
  // Binding a new store does not touch objects already filled; Inject has to run again for that.
  container.Fill(*cashier);
  EXPECT_EQ(cashier->store, second.get());
  container.Unbind<IStore>();
  container.Fill(*cashier);
  // Optional writes nullptr over the old pointer, so no stale one is left.
  EXPECT_EQ(cashier->store, nullptr);
  EXPECT_FALSE(container.Has<IStore>());
}

TEST(Container, HidesWhatIsUnboundButKeepsIt) {
  Container container;
  auto store = std::make_shared<CornerShop>();
  const std::weak_ptr<CornerShop> life = store;
  // Moved in, so that the container is the only owner and the weak pointer tells whether it lets
  // go.
  container.BindValue(std::move(store));
  container.Unbind<CornerShop>();
  EXPECT_EQ(container.TryGet<CornerShop>(), nullptr);
  EXPECT_FALSE(life.expired());
}

struct Safe;  // only its name is known

// A bare declaration of Safe must be enough both to ask for it and to name it in the error.
struct Bank {
  Safe* safe = nullptr;
  void Inject(Injector& i) { i(safe); }
};

TEST(Container, NamesWhatIsMissingEachTime) {
  Container container;
  container.Bind<Bank>();
  // The second round shows that a failed attempt leaves nothing behind that would change the
  // answer.
  for (int time = 0; time < 2; time++)
    EXPECT_THAT([&] { container.Get<Bank>(); },
                testing::ThrowsMessage<Error>("Safe is not bound, and Bank needs it"));
  EXPECT_THAT([&] { container.Get<Safe>(); }, testing::ThrowsMessage<Error>("Safe is not bound"));
}

struct Customer {
  std::shared_ptr<CornerShop> store;
  void Inject(Injector& i) { i(store); }
};

TEST(Container, FreesWhatIsTemporaryWithItsLastHolder) {
  Container container;
  container.BindTemporary(std::make_shared<CornerShop>());
  EXPECT_THROW(container.Get<CornerShop>(), Error);  // the pointer could dangle
  auto customer = container.Create<Customer>();
  const std::weak_ptr<CornerShop> first = customer->store;
  // The new binding takes the place of the first shop, which now lives through the customer alone.
  // The second is held by the container until Unbind.
  container.BindTemporary<CornerShop>();
  const std::weak_ptr<CornerShop> second = container.GetShared<CornerShop>();
  EXPECT_FALSE(first.expired());
  customer.reset();
  EXPECT_TRUE(first.expired());
  EXPECT_FALSE(second.expired());
  container.Unbind<CornerShop>();
  EXPECT_TRUE(second.expired());
}

TEST(Container, MakesAndBindsByTypeAsValue) {
  Container container;
  container.Bind<Cashier>();
  const TypeRef<IShop> type = TypeRef<IShop>::Of<CornerShop>();
  EXPECT_EQ(type.Name(), "CornerShop");
  const std::shared_ptr<IShop> shop = type.Make();
  // Binds under the type that the TypeRef carries, CornerShop, though the pointer is one to IShop.
  container.BindValue(type, shop);
  EXPECT_EQ(container.Get<CornerShop>(), dynamic_cast<CornerShop*>(shop.get()));
  container.Unbind(type);
  EXPECT_FALSE(container.Has<CornerShop>());
}

}  // namespace Vexo
