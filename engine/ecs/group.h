#pragma once

#include <vector>

#include "engine/ecs/entity.h"
#include "engine/ecs/matcher.h"
#include "engine/ecs/wake.h"

namespace Vexo::Dedoduva::Ecs {

// Living entities in the order in which they joined. Joining and leaving take constant time.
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
  std::vector<int> positions;  // in `order`, by the entity's place
  int count = 0;
};

// All entities of a context that fit a matcher, always up to date. A replaced component keeps its entity's
// place in the order.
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
  // The members being walked through, of all groups of the context: the inner loop's lie behind the outer's.
  std::vector<Entity*>& walks;
};

// A walk goes over the members as they were when it began: they may change or be destroyed meanwhile.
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
  // The member that joined first, or none.
  E* First() const { return static_cast<E*>(members.First()); }
  // The only member, or none; more than one is an error.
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
