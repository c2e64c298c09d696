/*
 * Turns a tree of objects into JSON and back. Writing first names the paths of the whole tree,
 * then goes through it again and puts down what differs from the defaults. Reading goes in stages:
 * the text becomes a flat list, the list becomes objects with components, then the fields are
 * filled, and at last those that wait for assets. Both ways name objects through `References`,
 * parents before children and siblings in their order, so that a path written for one of several
 * twins leads to the same one when it is read.
 */
#include "engine/objects/Template.h"

#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/describe/JsonValue.h"
#include "engine/objects/Asset.h"
#include "engine/text/Numbers.h"

namespace engine {
namespace {

// What a template tells of an object besides its components and children.
struct Node {
  std::string name;
  bool active = true;
  int32_t layer = 0;
  Vector3 position{0};
  Vector3 rotation{0};
  Vector3 scale{1};
  DESCRIBE(Node, name, active, layer, position, rotation, scale)
};

// The paths of all objects of a template, for the references between them.
class References final : public JsonReferences {
 public:
  // Empty while the reader prepares, and for the writer throughout. `Reader::Fill` takes the
  // emptiness as the sign that an unknown name may still be an asset.
  AssetFinder findAsset;

  // In the order in which the template tells them: of twins the first one has the plain path.
  void Add(const SceneObject& object, const SceneObject* parent) {
    std::string path = ".";
    if (parent) {
      // A parent must have been added before its children; `at` throws otherwise.
      const std::string& parentPath = paths_.at(parent);
      path = parentPath == "." ? object.Name() : parentPath + "/" + object.Name();
      const size_t length = path.size();
      // Each turn replaces the last suffix instead of adding to it: three children "Label" become
      // "Label", "Label[1]" and "Label[2]". Their own children carry the suffix on, as in
      // "Label[1]/Icon".
      for (int twin = 1; objects_.contains(path); twin++)
        path.replace(length, path.npos, "[" + std::to_string(twin) + "]");
    }
    objects_.emplace(path, const_cast<SceneObject*>(&object));
    paths_.emplace(&object, std::move(path));
  }

  const std::string& PathOf(const SceneObject& object) const { return paths_.at(&object); }

  // Objects of the template go before assets of the same name. The field is set even when nothing
  // was found, with null, and the name is noted then as well as when the field refuses what was
  // found.
  void Set(const Type& type, void* field, std::string_view name) override {
    Tracked* thing = Find(type, std::string(name));
    if (!thing && findAsset) thing = findAsset(name, type);
    if (!type.set(field, thing) || !thing) missing_.emplace_back(name);
  }
  // The names that led to nothing since it was asked last.
  std::vector<std::string> TakeMissing() { return std::exchange(missing_, {}); }

  std::string NameOf(const Type& type, const void* field) override {
    Tracked* thing = type.get(field);
    // An asset goes by its own name, without a look at the paths.
    if (auto* asset = dynamic_cast<Asset*>(thing)) return asset->Name();
    auto* component = dynamic_cast<Component*>(thing);
    auto path = paths_.find(component ? &component->Object() : thing);
    // Null and an object outside of the tree both end here.
    if (path == paths_.end()) return "";
    // The plain path is enough only if reading it for this type would lead back to this very
    // component. With two buttons on "Frame" as its components 0 and 1, the first is "Frame" and
    // the second "Frame#1". The number counts all components of the object, not those of one
    // class.
    if (!component || Find(type, path->second) == component) return path->second;
    const auto& components = component->Object().Components();
    size_t index = 0;
    while (components[index].get() != component) index++;
    return path->second + "#" + std::to_string(index);
  }

 private:
  Tracked* Find(const Type& type, const std::string& path) const {
    // The whole text is tried as a path first, so an object with a '#' in its name can be found.
    // The object itself goes before its components if it fits.
    if (auto object = objects_.find(path); object != objects_.end()) {
      if (type.fits(object->second)) return object->second;
      for (const auto& component : object->second->Components()) {
        if (type.fits(component.get())) return component.get();
      }
    }
    size_t mark = path.rfind('#');
    if (mark == path.npos) return nullptr;
    auto object = objects_.find(path.substr(0, mark));
    auto index = ParseInt<uint32_t>(std::string_view(path).substr(mark + 1));
    // A number that can't be read or lies beyond the last component leads to nothing. Whether the
    // component fits is not asked here; `type.set` answers that in `Set`.
    if (object == objects_.end() || !index || *index >= object->second->Components().size()) return nullptr;
    return object->second->Components()[*index].get();
  }

  std::unordered_map<std::string, SceneObject*> objects_;
  // Keyed by the common base, so that `NameOf` can look up whatever a field holds without knowing
  // its class.
  std::unordered_map<const Tracked*, std::string> paths_;
  std::vector<std::string> missing_;
};

class TemplateWriter {
 public:
  explicit TemplateWriter(const SceneObject& top) {
    // All paths must be known before the first field is written, since a component may refer to an
    // object that comes later in the tree.
    NamePaths(top, nullptr);
    Write(top, nullptr);
  }

  std::string LaidOut() const {
    JsonValue value;
    // The text is built without any spacing, then parsed again to be laid out for readers.
    JsonValue::Parse(json_, value);
    return LayOutJson(value);
  }

 private:
  void NamePaths(const SceneObject& object, const SceneObject* parent) {
    references_.Add(object, parent);
    for (size_t i = 0; i < object.ChildCount(); i++) NamePaths(object.Child(i), &object);
  }

  void Write(const SceneObject& object, const SceneObject* parent) {
    // The layer is compared with that of the parent, as `ReadObject` takes it from there: below a
    // parent of layer 3 a child of layer 3 tells none, while one of layer 0 must tell it.
    Node standard{.layer = parent ? parent->Layer() : 0};
    Node node{object.Name(),          object.IsActiveSelf(),     object.Layer(),
              object.LocalPosition(), object.LocalEulerAngles(), object.LocalScale()};
    json_ += '{';
    WriteChanged(Node::Describe(), &node, &standard);
    WriteList("components", object.Components(), [&](const auto& component) { Write(*component); });
    std::vector<const SceneObject*> children;
    for (size_t i = 0; i < object.ChildCount(); i++) children.push_back(&object.Child(i));
    WriteList("children", children, [&](const SceneObject* child) { Write(*child, &object); });
    json_ += '}';
  }

  void Write(const Component& component) {
    const ComponentClass& componentClass = component.MyClass();
    // A component fresh from its class shows the defaults; it is used for the comparison only and
    // ends with this call.
    std::unique_ptr<Component> standard(componentClass.create());
    json_ += '{';
    WriteKey("class");
    AppendJsonText(json_, componentClass.name);
    // Enabled is the default when reading, so only the opposite is told.
    if (!component.IsEnabled()) {
      WriteKey("enabled");
      json_ += "false";
    }
    WriteKey("fields");
    json_ += '{';
    WriteChanged(*componentClass.description, component.Fields(), standard->Fields());
    json_ += "}}";
  }

  // The fields whose text differs from that of a new object.
  void WriteChanged(const Description& description, const void* record, const void* standard) {
    // Comparing the JSON text works for every type of field without a comparison of its own, and
    // references count as equal when their names are.
    for (const Field& field : description.fields) {
      std::string value, standardValue;
      AppendJson(value, *field.type, field.In(record), &references_);
      AppendJson(standardValue, *field.type, field.In(standard), &references_);
      if (value == standardValue) continue;
      WriteKey(field.name);
      json_ += value;
    }
  }

  template <class List, class WriteElement>
  void WriteList(std::string_view key, const List& list, WriteElement writeElement) {
    if (list.empty()) return;
    WriteKey(key);
    json_ += '[';
    for (const auto& element : list) {
      // The last character tells whether this is the first element: after the opening bracket no
      // comma is due. `WriteKey` does the same with the brace, so an object must be opened before
      // its first key.
      if (json_.back() != '[') json_ += ',';
      writeElement(element);
    }
    json_ += ']';
  }

  void WriteKey(std::string_view key) {
    if (json_.back() != '{') json_ += ',';
    AppendJsonText(json_, key);
    json_ += ':';
  }

  std::string json_;
  References references_;
};

} // namespace

// First the text becomes a list of objects, each behind its parent; then these are made with their components. The
// components' fields come last, since they may refer to any object.
class TemplateReading::Reader {
 public:
  explicit Reader(std::string_view json) {
    JsonValue value;
    // After a failure the lists stay empty, so `Prepare` is done at once and `Finish` gives null
    // along with the error.
    if (ReadResult parsed = JsonValue::Parse(json, value); !parsed) {
      Tell(parsed.error);
      return;
    }
    ReadObject(value, noParent);
  }

  bool Prepare() {
    // A step is one object with all its components, or all fields of one component. With 15
    // objects and 10 components the first call makes the 15 and fills 5; the second fills the
    // other 5 and returns true.
    constexpr int fewSteps = 20; // some 0.2 ms
    for (int i = 0; i < fewSteps; i++) {
      // No field is filled before the last object is made, else a reference to a later object
      // would be taken for the name of an asset.
      if (made_.size() < texts_.size()) {
        MakeObject(texts_[made_.size()]);
      } else if (filled_ < components_.size()) {
        const MadeComponent& made = components_[filled_++];
        for (const NamedValue& field : made.text->fields) Fill(*made.component, field);
      } else {
        return true;
      }
    }
    return false;
  }

  std::unique_ptr<SceneObject> Finish(const AssetFinder& findAsset, std::vector<std::string>* errors) {
    while (!Prepare()) continue;
    // From here on `Fill` no longer puts anything off: a name that still leads to nothing becomes
    // an error.
    references_.findAsset = findAsset;
    for (const auto& [component, field] : std::exchange(waiting_, {})) Fill(*component, *field);
    for (std::string& error : errors_) {
      errors ? errors->push_back(std::move(error)) : LogError("template", error);
    }
    return std::move(top_);
  }

 private:
  static constexpr size_t noParent = size_t(-1);
  using NamedValue = std::pair<std::string, JsonValue>;

  struct ComponentText {
    const ComponentClass* type;
    bool isEnabled = true;
    std::vector<NamedValue> fields;
  };
  struct ObjectText {
    Node node;
    size_t parent;
    std::vector<ComponentText> components;
  };
  struct MadeComponent {
    Component* component;
    const ComponentText* text;
  };

  void ReadObject(const JsonValue& value, size_t parent) {
    const size_t index = texts_.size();
    // The entry is added before its children are read, so every parent has a lower index than its
    // children. `MakeObject` relies on that.
    texts_.push_back({.node = {.layer = parent == noParent ? 0 : texts_[parent].node.layer}, .parent = parent});
    Node& node = texts_[index].node;
    const std::vector<NamedValue> members = value.Members();
    // The name is read ahead of the rest, so that messages about other members show it even if it
    // comes last in the text.
    for (const auto& [key, member] : members) {
      if (key == "name") node.name = member.As<std::string>(); // errors tell it
    }
    // Kept until all members are read. A child takes its layer from this node, also when "layer"
    // stands behind "children"; and reading a child grows `texts_`, which may move `node`, so that
    // must not be used afterwards.
    std::vector<JsonValue> components, children;
    if (!value.IsObject()) Tell(WhereIs(index) + ": an object is expected");
    for (const auto& [key, member] : members) {
      if (key == "components" || key == "children") {
        (key == "components" ? components : children) = member.Elements();
        if (!member.IsList()) Tell(WhereIs(index) + "." + key + ": a list is expected");
      } else {
        ReadField(Node::Describe(), &node, key, member, nullptr, [&] { return WhereIs(index); });
      }
    }
    for (const JsonValue& component : components) ReadComponent(component, index);
    for (const JsonValue& child : children) ReadObject(child, index);
  }

  void ReadComponent(const JsonValue& value, size_t object) {
    const std::string name = value["class"].As<std::string>();
    ComponentText text{.type = ComponentClass::Find(name)};
    // A class that can't be created is told like an unknown one, and the component is left out.
    if (!text.type || !text.type->create) {
      return Tell(WhereIs(object) + ": there is no component class '" + name + "'");
    }
    for (const auto& [key, member] : value.Members()) {
      if (key == "enabled") {
        text.isEnabled = member.As<bool>(true);
      } else if (key == "fields") {
        text.fields = member.Members();
      } else if (key != "class") {
        Tell(WhereIs(object) + ", " + name + ": '" + key + "' belongs among its fields");
      }
    }
    texts_[object].components.push_back(std::move(text));
  }

  void MakeObject(const ObjectText& text) {
    // Made already, since the list has parents first. Only the first entry has no parent, and it
    // becomes the template that `top_` owns.
    SceneObject* parent = text.parent == noParent ? nullptr : made_[text.parent];
    if (!parent) top_ = SceneObject::CreateTemplate(text.node.name);
    SceneObject& object = parent ? SceneObject::Create(text.node.name, parent) : *top_;
    object.SetLayer(text.node.layer);
    object.SetActive(text.node.active);
    object.SetLocalPosition(text.node.position);
    object.SetLocalEulerAngles(text.node.rotation);
    object.SetLocalScale(text.node.scale);
    made_.push_back(&object);
    // Components may follow later, as `References` looks at those an object has when it is asked.
    references_.Add(object, parent);
    for (const ComponentText& each : text.components) {
      Component& component = object.Add(*each.type);
      component.SetEnabled(each.isEnabled);
      components_.push_back({&component, &each});
    }
  }

  // What names something outside of the template waits for the assets.
  void Fill(Component& component, const NamedValue& named) {
    const auto& [name, value] = named;
    const auto where = [&] {
      return references_.PathOf(component.Object()) + ", " + std::string(component.MyClass().name);
    };
    // The field is read as a whole. If one of its references has to wait, all errors of this
    // reading are dropped, because `Finish` reads the entire field again and would tell them
    // twice.
    const size_t errorCount = errors_.size();
    ReadField(*component.MyClass().description, component.Fields(), name, value, &references_, where);
    // Taken after every field, so that no name is blamed on the next one.
    const std::vector<std::string> missing = references_.TakeMissing();
    if (!missing.empty() && !references_.findAsset) {
      errors_.resize(errorCount); // they are told then
      waiting_.emplace_back(&component, &named);
      return;
    }
    for (const std::string& each : missing) Tell(where() + "." + name + ": there is no '" + each + "' that fits");
  }

  template <class Where>
  void ReadField(const Description& description, void* record, const std::string& name, const JsonValue& value,
                 JsonReferences* references, const Where& where) {
    const Field* field = description.Find(name);
    if (!field) return Tell(where() + ": there is no field '" + name + "'");
    const ReadResult read = value.Read(*field->type, field->In(record), references);
    if (!read) Tell(where() + "." + name + ": " + read.error);
  }

  // Works before any object exists. Unlike the paths of references it begins with the name of the
  // top object and doesn't number twins: "Window/Frame/Label".
  std::string WhereIs(size_t object) const {
    const ObjectText& text = texts_[object];
    return text.parent == noParent ? text.node.name : WhereIs(text.parent) + "/" + text.node.name;
  }
  void Tell(std::string error) { errors_.push_back(std::move(error)); }

  // Unchanged once the constructor is through: `components_` and `waiting_` point into it.
  std::vector<ObjectText> texts_;
  std::vector<std::string> errors_;
  std::unique_ptr<SceneObject> top_;
  std::vector<SceneObject*> made_; // of the texts, in their order
  std::vector<MadeComponent> components_;
  size_t filled_ = 0;
  std::vector<std::pair<Component*, const NamedValue*>> waiting_;
  References references_;
};

TemplateReading::TemplateReading(std::string_view json) : reader_(std::make_unique<Reader>(json)) {}
// Stands here because deleting the reader needs its complete class, which the header only
// declares.
TemplateReading::~TemplateReading() = default;

bool TemplateReading::Prepare() {
  return reader_->Prepare();
}

std::unique_ptr<SceneObject> TemplateReading::Finish(const AssetFinder& findAsset, std::vector<std::string>* errors) {
  return reader_->Finish(findAsset, errors);
}

std::unique_ptr<SceneObject> TemplateFromJson(std::string_view json, const AssetFinder& findAsset,
                                              std::vector<std::string>* errors) {
  // Finds nothing, but isn't empty. With an empty finder `Fill` would put the unknown names off
  // once more and they would never be told.
  const auto none = [](auto...) { return nullptr; };
  return TemplateReading(json).Finish(findAsset ? findAsset : none, errors);
}

std::string TemplateToJson(const SceneObject& object) {
  return TemplateWriter(object).LaidOut();
}

} // namespace engine
