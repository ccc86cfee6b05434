#include "platform/scene/template.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <span>

#include "platform/base/text.h"
#include "platform/record/record.h"
#include "platform/scene/component.h"
#include "platform/scene/tree_copier.h"

namespace Vexo {

using ObjectsById = std::map<std::string, Object*, std::less<>>;

using Keys = std::span<const std::string_view>;

// Reads the fields of an object or a component, and refuses keys that are neither one of them nor in
// `others`.
class StrictReader final : public JsonReader {
 public:
  StrictReader(const Json& json, std::string_view source, const ObjectsById& objects, Content& content,
               Keys others)
      : JsonReader(json, source, &content), objects(objects), content(content), others(others) {}

  bool Assigns(const Field& field, const ValueSlot&) override {
    known.back().push_back(field.name);
    return false;
  }

 protected:
  void Record(const Field& field, RecordSlot& record) override {
    const Json* json = Take(field);
    if (!json) return;
    known.emplace_back();
    CheckedRecord checked(*this, record, *json);
    JsonReader::Record(field, checked);
    known.pop_back();
  }

  // A vector of three numbers may leave out its z.
  void Numbers(const Field& field, std::span<float> values) override {
    const Json* json = Take(field);
    const bool isFlat = values.size() == 3 && json && json->AsList() && json->AsList()->size() == 2;
    JsonReader::Numbers(field, isFlat ? values.first(2) : values);
  }

  // A list replaces the one of the template that is used, instead of adding to it.
  void List(const Field& field, ListSlot& list) override {
    if (Take(field)) list.Clear();
    JsonReader::List(field, list);
  }

  void ObjectReference(const Field& field, ObjectSlot& reference) override {
    const Json* json = Take(field);
    if (!json) return;
    if (!json->AsText()) Expected("the id of an object", *json);
    const std::string& id = *json->AsText();
    const auto found = objects.find(id);
    if (!id.empty() && found == objects.end()) Fail(fmt::format("no object has the id \"{}\"", id));
    if (!reference.Point(id.empty() ? nullptr : found->second))
      Fail(fmt::format("the object \"{}\" has no component of the type that belongs here", id));
  }

  void AssetReference(const Field& field, AssetSlot& reference) override {
    const Json* json = Take(field);
    if (!json) return;
    if (!json->AsText()) Expected("the address of an asset", *json);
    const std::string& address = *json->AsText();
    reference.Load(content, address);
    if (reference.Address() != address) Fail(fmt::format("there is no asset \"{}\"", address));
  }

 private:
  // Looks for unknown keys after a record has been read, while the reader still knows its place.
  class CheckedRecord final : public RecordSlot {
   public:
    CheckedRecord(const StrictReader& reader, RecordSlot& record, const Json& json)
        : reader(reader), record(record), json(json) {}

    void VisitFields(FieldVisitor& f) override { record.VisitFields(f); }
    void AfterRead() override {
      for (const auto& [key, value] : *json.AsObject())
        if (!reader.Knows(key)) throw Error(fmt::format("there is no field \"{}\"", key));
      record.AfterRead();
    }
    void BeforeWrite() override {}
    std::span<const std::byte> Bytes() const override { return record.Bytes(); }
    const void* Fresh() const override { return record.Fresh(); }

   private:
    const StrictReader& reader;
    RecordSlot& record;
    const Json& json;
  };

  bool Knows(std::string_view key) const {
    if (known.size() == 1 && std::find(others.begin(), others.end(), key) != others.end()) return true;
    return std::any_of(known.back().begin(), known.back().end(),
                       [&](std::string_view name) { return EqualIgnoringCase(name, key); });
  }

  const ObjectsById& objects;
  Content& content;
  Keys others;
  std::vector<std::vector<std::string_view>> known;  // fields of the records that are being read
};

// Makes the tree first and fills the components then, so that they can refer to any object.
class DocumentLoader {
 public:
  DocumentLoader(const std::string& file, Content& content) : file(file), content(content) {}

  std::unique_ptr<Object> Load(const Json& document) {
    std::unique_ptr<Object> top(new Object(""));
    top->isTop = true;
    if (const Json::List* roots = document.AsList())
      for (const Json& root : *roots) AddObject(root, *top);
    else
      AddObject(document, *top);
    for (const Filling& filling : fillings)
      StrictReader(*filling.json, filling.place, objects, content, componentKeys).Element(*filling.component);
    return top;
  }

 private:
  // These keys are allowed besides the fields of a placement and of a component.
  static constexpr std::string_view objectKeys[] = {"id",       "name", "active", "components",
                                                    "children", "use",  "change"};
  static constexpr std::string_view componentKeys[] = {"is", "enabled"};

  struct Filling {
    Component* component;
    const Json* json;
    std::string place;
  };

  [[noreturn]] void Fail(const std::string& place, const std::string& reason) const {
    throw Error(fmt::format("{}: {}{}{}", file, place, place.empty() ? "" : ": ", reason));
  }

  void AddObject(const Json& json, Object& parent);
  Object& MakeObject(const Json& json, Object& parent, const std::string& place) const;
  Object& FindChanged(const Json& json, Object& parent, const std::string& place) const;
  void AddComponent(const Json& json, Object& object, std::vector<Component*>& used,
                    const std::string& place);
  std::string TextOf(const Json& json, std::string_view key, const std::string& place) const;
  bool FlagOf(const Json& json, std::string_view key, bool usual, const std::string& place) const;
  const Json::List& ListOf(const Json& json, std::string_view key, const std::string& place) const;

  const std::string& file;
  Content& content;
  ObjectsById objects;
  std::vector<Filling> fillings;
};

void DocumentLoader::AddObject(const Json& json, Object& parent) {
  const std::string above = parent.isTop ? "" : parent.Path();
  if (!json.AsObject()) Fail(above, fmt::format("expected an object, found {}", json.KindName()));
  const std::string name = TextOf(json, "name", above);
  const std::string changed = TextOf(json, "change", above);
  std::string label = changed.empty() ? name : changed;
  if (label.empty()) label = fmt::format("[{}]", parent.ChildCount());
  const std::string place = parent.isTop ? label : above + "/" + label;

  Object& object = changed.empty() ? MakeObject(json, parent, place) : FindChanged(json, parent, place);
  if (!name.empty()) object.name = name;
  object.activeSelf = FlagOf(json, "active", object.activeSelf, place);
  StrictReader(json, file + ": " + place, objects, content, objectKeys).Element(object.placement);
  if (const std::string id = TextOf(json, "id", place); !id.empty() && !objects.emplace(id, &object).second)
    Fail(place, fmt::format("another object has the id \"{}\", too", id));

  std::vector<Component*> used;
  for (const std::unique_ptr<Component>& component : object.components) used.push_back(component.get());
  for (const Json& component : ListOf(json, "components", place))
    AddComponent(component, object, used, place);
  for (const Json& child : ListOf(json, "children", place)) AddObject(child, object);
}

Object& DocumentLoader::MakeObject(const Json& json, Object& parent, const std::string& place) const {
  const std::string use = TextOf(json, "use", place);
  const auto used = use.empty() ? Asset<Template>() : GetAsset<Template>(content, use);
  if (!use.empty() && !used) Fail(place, fmt::format("there is no template \"{}\" to use", use));
  std::unique_ptr<Object> made =
      used ? TreeCopier::Copy(used->Root()) : std::unique_ptr<Object>(new Object(""));
  Object& object = *made;
  parent.Insert(std::move(made), parent.children.size());
  return object;
}

Object& DocumentLoader::FindChanged(const Json& json, Object& parent, const std::string& place) const {
  if (json.Find("use")) Fail(place, "\"change\" and \"use\" don't go together");
  Object* object = parent.Find(TextOf(json, "change", place));
  if (!object) Fail(place, "there is no such object to change");
  return *object;
}

// `used` are those that came with the used template and have not been overridden yet.
void DocumentLoader::AddComponent(const Json& json, Object& object, std::vector<Component*>& used,
                                  const std::string& place) {
  const std::string name = TextOf(json, "is", place);
  const ComponentType* type = FindComponentType(name);
  if (!type) Fail(place, fmt::format("there is no component \"{}\", or nobody has registered it", name));

  const auto present = std::find_if(used.begin(), used.end(),
                                    [&](const Component* component) { return component->type == type; });
  Component* component = nullptr;
  if (present != used.end()) {
    component = *present;
    used.erase(present);
  } else {
    component = &object.Attach(*type);
  }
  component->enabled = FlagOf(json, "enabled", component->enabled, place);
  fillings.push_back({component, &json, fmt::format("{}: {}: {}", file, place, name)});
}

std::string DocumentLoader::TextOf(const Json& json, std::string_view key, const std::string& place) const {
  const Json* value = json.Find(key);
  if (!value) return {};
  if (!value->AsText()) Fail(place, fmt::format("\"{}\" should be a text", key));
  return *value->AsText();
}

bool DocumentLoader::FlagOf(const Json& json, std::string_view key, bool usual,
                            const std::string& place) const {
  const Json* value = json.Find(key);
  if (!value) return usual;
  if (!value->AsTruth()) Fail(place, fmt::format("\"{}\" should be true or false", key));
  return *value->AsTruth();
}

const Json::List& DocumentLoader::ListOf(const Json& json, std::string_view key,
                                         const std::string& place) const {
  static const Json::List none;
  const Json* value = json.Find(key);
  if (!value) return none;
  if (!value->AsList()) Fail(place, fmt::format("\"{}\" should be a list", key));
  return *value->AsList();
}

Template::Template(const Json& document, std::string place, Content& content)
    : place(std::move(place)), top(DocumentLoader(this->place, content).Load(document)) {}

Template::Template(Template&&) noexcept = default;
Template::~Template() = default;

const Object& Template::Root() const {
  if (top->ChildCount() != 1) throw Error(place + ": only a scene may have several roots");
  return top->Child(0);
}

std::shared_ptr<const Template> ReadAsset(const AssetFile& file, const Template*) {
  return std::make_shared<Template>(Json::Parse(*file.Bytes(), file.place), file.place, file.content);
}

}  // namespace Vexo
