#pragma once

#include <vector>

#include "engine/ecs/entity.h"
#include "engine/ecs/matcher.h"
#include "engine/ecs/wake.h"

namespace Vexo::Dedoduva::Ecs {

// A Group is the set of all entities that fit a matcher. The context keeps it up to date, and it is safe to
// change entities while looping over it.

// A list of living entities in the order in which they joined. Joining and leaving take constant time.
class Members {
 public:
  int Count() const { return count; }
  bool Contains(const Entity* entity) const;
  Entity* First() const;
  void Join(Entity* entity);
  void Leave(Entity* entity);
  void Clear();
  void AppendTo(std::vector<Entity*>& list) const;

 private:
  std::vector<Entity*> order;  // null where one has left
  std::vector<int> positions;  // each entity's index in `order`, by its `place`
  int count = 0;
};

// The part of a Group that does not depend on the entity type. Replacing a component does not change the
// entity's position in the group.
class BaseGroup {
 public:
  BaseGroup(const Matcher& matcher, std::vector<Entity*>& walks) : matcher(matcher), walks(walks) {}
  BaseGroup(const BaseGroup&) = delete;
  virtual ~BaseGroup() = default;

  int Count() const { return members.Count(); }
  bool Empty() const { return members.Count() == 0; }
  // Keeps `bit` set while the group has members.
  void Wake(WakeBit bit);

 protected:
  friend class BaseContext;

  void Join(Entity* entity);
  void Leave(Entity* entity);
  void Clear();
  Entity* Single() const;

  Matcher matcher;
  Members members;
  std::vector<WakeBit> sleepers;
  // A stack of the members that loops are walking through, shared by all groups of the context. An inner
  // loop's members come after those of the outer loop.
  std::vector<Entity*>& walks;
};

// The iterator of a group. It visits the members that were there when it began, even if they have changed or
// been destroyed since.
template <class E>
class Walk {
 public:
  struct End {};

  Walk(std::vector<Entity*>& walks, const Members& members) : walks(walks), first(walks.size()), next(first) {
    if (members.Count() > 0) members.AppendTo(walks);
    end = walks.size();
  }
  Walk(const Walk&) = delete;
  ~Walk() { walks.resize(first); }

  E* operator*() const { return static_cast<E*>(walks[next]); }
  void operator++() { ++next; }
  bool operator!=(End) const { return next != end; }

 private:
  std::vector<Entity*>& walks;
  std::size_t first, next, end;
};

template <class E>
class Group : public BaseGroup {
 public:
  using BaseGroup::BaseGroup;

  bool Contains(const E* entity) const { return members.Contains(entity); }
  // Returns the member that joined first, or null.
  E* First() const { return static_cast<E*>(members.First()); }
  // Returns the only member, or null. More than one is an error.
  E* Single() const { return static_cast<E*>(BaseGroup::Single()); }

  Walk<E> begin() const { return Walk<E>(walks, members); }
  typename Walk<E>::End end() const { return {}; }
  std::vector<E*> List() const {
    std::vector<E*> list;
    list.reserve(Count());
    for (E* entity : *this) list.push_back(entity);
    return list;
  }
};

}  // namespace Vexo::Dedoduva::Ecs
