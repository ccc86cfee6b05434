#include "platform/inject/injector.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/base/error.h"

namespace Vexo::Platform {

struct IStore {
  virtual ~IStore() = default;
};
struct IShop {
  virtual ~IShop() = default;
  int prices = 3;
};

struct Cashier;

struct LocalStore : IStore, IShop {
  Cashier* cashier = nullptr;
  void Inject(Injector& i) { i.Optional(cashier); }
};

struct Cashier {
  IStore* store = nullptr;
  IShop* shop = nullptr;
  Container* container = nullptr;
  void Inject(Injector& i) {
    i(container);
    i.Optional(store, shop);
  }
};

TEST(Container, FillsServicesThatNameEachOther) {
  Container container;
  container.Bind<IStore, IShop>().To<LocalStore>();
  container.Bind<Cashier>();
  const IShop* shop = container.Get<IShop>();
  const Cashier* cashier = container.Get<Cashier>();
  EXPECT_EQ(cashier->shop, shop);
  EXPECT_EQ(cashier->shop->prices, 3);  // through the second of two bases
  EXPECT_EQ(dynamic_cast<const LocalStore*>(cashier->store)->cashier, cashier);
  EXPECT_EQ(cashier->container, &container);
}

TEST(Container, FillingAgainSeesThePresentServices) {
  Container container;
  const auto first = std::make_shared<LocalStore>(), second = std::make_shared<LocalStore>();
  container.BindValue<IStore>(first);
  const auto cashier = container.Create<Cashier>();
  EXPECT_EQ(cashier->store, first.get());
  EXPECT_EQ(cashier->shop, nullptr);

  container.BindValue<IStore>(second);
  container.Fill(*cashier);
  EXPECT_EQ(cashier->store, second.get());
  container.Unbind<IStore>();
  container.Fill(*cashier);
  EXPECT_EQ(cashier->store, nullptr);
  EXPECT_FALSE(container.Has<IStore>());
}

TEST(Container, HidesWhatIsUnboundButKeepsIt) {
  Container container;
  auto store = std::make_shared<LocalStore>();
  const std::weak_ptr<LocalStore> life = store;
  container.BindValue(std::move(store));
  container.Unbind<LocalStore>();
  EXPECT_EQ(container.TryGet<LocalStore>(), nullptr);
  EXPECT_FALSE(life.expired());
}

struct Safe;  // only its name is known

struct Bank {
  Safe* safe = nullptr;
  void Inject(Injector& i) { i(safe); }
};

TEST(Container, NamesWhatIsMissingEachTime) {
  Container container;
  container.Bind<Bank>();
  for (int time = 0; time < 2; time++)
    EXPECT_THAT([&] { container.Get<Bank>(); },
                testing::ThrowsMessage<Error>("Safe is not bound, and Bank needs it"));
  EXPECT_THAT([&] { container.Get<Safe>(); }, testing::ThrowsMessage<Error>("Safe is not bound"));
}

struct Customer {
  std::shared_ptr<LocalStore> store;
  void Inject(Injector& i) { i(store); }
};

TEST(Container, FreesWhatIsTemporaryWithItsLastHolder) {
  Container container;
  container.BindTemporary(std::make_shared<LocalStore>());
  EXPECT_THROW(container.Get<LocalStore>(), Error);  // the pointer could dangle
  auto customer = container.Create<Customer>();
  const std::weak_ptr<LocalStore> first = customer->store;
  container.BindTemporary<LocalStore>();
  const std::weak_ptr<LocalStore> second = container.GetShared<LocalStore>();
  EXPECT_FALSE(first.expired());
  customer.reset();
  EXPECT_TRUE(first.expired());
  EXPECT_FALSE(second.expired());
  container.Unbind<LocalStore>();
  EXPECT_TRUE(second.expired());
}

TEST(Container, MakesAndBindsByTypeAsValue) {
  Container container;
  container.Bind<Cashier>();
  const TypeRef<IShop> type = TypeRef<IShop>::Of<LocalStore>();
  EXPECT_EQ(type.Name(), "LocalStore");
  const std::shared_ptr<IShop> shop = type.Make();
  container.BindValue(type, shop);
  EXPECT_EQ(container.Get<LocalStore>(), dynamic_cast<LocalStore*>(shop.get()));
  container.Unbind(type);
  EXPECT_FALSE(container.Has<LocalStore>());
}

}  // namespace Vexo::Platform
