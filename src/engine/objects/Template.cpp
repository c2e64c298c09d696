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
  References(const SceneObject& top, const AssetFinder& findAsset) : findAsset_(findAsset) {
    Add(top, ".");
    AddBelow(top, "");
  }

  const std::string& PathOf(const SceneObject& object) const { return paths_.at(&object); }

  void Set(const Type& type, void* field, std::string_view name) override {
    Tracked* thing = Find(type, std::string(name));
    if (!thing && findAsset_) thing = findAsset_(name, type);
    if (!type.set(field, thing) || !thing) missing_.emplace_back(name);
  }
  // The names that led to nothing since it was asked last.
  std::vector<std::string> TakeMissing() { return std::exchange(missing_, {}); }

  std::string NameOf(const Type& type, const void* field) override {
    Tracked* thing = type.get(field);
    if (auto* asset = dynamic_cast<Asset*>(thing)) return asset->Name();
    auto* component = dynamic_cast<Component*>(thing);
    auto path = paths_.find(component ? &component->Object() : thing);
    if (path == paths_.end()) return "";
    if (!component || Find(type, path->second) == component) return path->second;
    const auto& components = component->Object().Components();
    size_t index = 0;
    while (components[index].get() != component) index++;
    return path->second + "#" + std::to_string(index);
  }

 private:
  void Add(const SceneObject& object, const std::string& path) {
    objects_.emplace(path, const_cast<SceneObject*>(&object));
    paths_.emplace(&object, path);
  }

  void AddBelow(const SceneObject& parent, const std::string& start) {
    for (size_t i = 0; i < parent.ChildCount(); i++) {
      const SceneObject& child = parent.Child(i);
      std::string path = start + child.Name();
      for (int twin = 1; objects_.contains(path); twin++)
        path = start + child.Name() + "[" + std::to_string(twin) + "]";
      Add(child, path);
      AddBelow(child, path + "/");
    }
  }

  Tracked* Find(const Type& type, const std::string& path) const {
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
    if (object == objects_.end() || !index || *index >= object->second->Components().size()) return nullptr;
    return object->second->Components()[*index].get();
  }

  const AssetFinder& findAsset_;
  std::unordered_map<std::string, SceneObject*> objects_;
  std::unordered_map<const Tracked*, std::string> paths_;
  std::vector<std::string> missing_;
};

class TemplateReader {
 public:
  TemplateReader(const AssetFinder& findAsset, std::vector<std::string>* errors)
      : findAsset_(findAsset), errors_(errors) {}

  std::unique_ptr<SceneObject> Read(std::string_view json) {
    JsonValue value;
    if (ReadResult parsed = JsonValue::Parse(json, value); !parsed) {
      Tell(parsed.error);
      return nullptr;
    }
    auto top = SceneObject::CreateTemplate("");
    ReadObject(value, *top, "");
    // Only now does everything stand that the fields may refer to.
    References references(*top, findAsset_);
    for (const auto& [component, fields] : components_) {
      std::string where = references.PathOf(component->Object()) + ", " + std::string(component->MyClass().name);
      for (const auto& [name, field] : fields.Members()) {
        ReadField(*component->MyClass().description, component->Fields(), name, field, where, &references);
        for (const std::string& missing : references.TakeMissing()) {
          Tell(where + "." + name + ": there is no '" + missing + "' that fits");
        }
      }
    }
    return top;
  }

 private:
  // The objects and their components; the components' fields wait.
  void ReadObject(const JsonValue& value, SceneObject& object, const std::string& where) {
    Node node{.layer = object.Layer()};
    auto members = value.Members();
    for (const auto& [key, member] : members) {
      if (key == "name") node.name = member.As<std::string>();
    }
    std::string here = where.empty() ? node.name : where + "/" + node.name;
    std::vector<JsonValue> components, children;
    if (!value.IsObject()) Tell(here + ": an object is expected");
    for (const auto& [key, member] : members) {
      if (key == "components" || key == "children") {
        (key == "components" ? components : children) = member.Elements();
        if (!member.IsList()) Tell(here + "." + key + ": a list is expected");
      } else {
        ReadField(Node::Describe(), &node, key, member, here, nullptr);
      }
    }
    object.SetName(node.name);
    object.SetLayer(node.layer);
    object.SetActive(node.active);
    object.SetLocalPosition(node.position);
    object.SetLocalEulerAngles(node.rotation);
    object.SetLocalScale(node.scale);
    for (const JsonValue& component : components) AddComponent(component, object, here);
    for (const JsonValue& child : children) ReadObject(child, SceneObject::Create("", &object), here);
  }

  void AddComponent(const JsonValue& value, SceneObject& object, const std::string& where) {
    std::string name = value["class"].As<std::string>();
    const ComponentClass* componentClass = ComponentClass::Find(name);
    if (!componentClass || !componentClass->create) return Tell(where + ": there is no component class '" + name + "'");
    Component& component = object.Add(*componentClass);
    for (const auto& [key, member] : value.Members()) {
      if (key == "enabled") {
        component.SetEnabled(member.As<bool>(true));
      } else if (key == "fields") {
        components_.emplace_back(&component, member);
      } else if (key != "class") {
        Tell(where + ", " + name + ": '" + key + "' belongs among its fields");
      }
    }
  }

  void ReadField(const Description& description, void* record, const std::string& name, const JsonValue& value,
                 const std::string& where, JsonReferences* references) {
    const Field* field = description.Find(name);
    if (!field) return Tell(where + ": there is no field '" + name + "'");
    ReadResult read = value.Read(*field->type, field->In(record), references);
    if (!read) Tell(where + "." + name + ": " + read.error);
  }

  void Tell(const std::string& error) {
    if (errors_) {
      errors_->push_back(error);
    } else {
      LogError("template", error);
    }
  }

  const AssetFinder& findAsset_;
  std::vector<std::string>* errors_;
  std::vector<std::pair<Component*, JsonValue>> components_;
};

class TemplateWriter {
 public:
  explicit TemplateWriter(const SceneObject& top) : references_(top, noAssets_) { Write(top, nullptr); }

  std::string LaidOut() const {
    JsonValue value;
    JsonValue::Parse(json_, value);
    return LayOutJson(value);
  }

 private:
  void Write(const SceneObject& object, const SceneObject* parent) {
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
    std::unique_ptr<Component> standard(componentClass.create());
    json_ += '{';
    WriteKey("class");
    AppendJsonText(json_, componentClass.name);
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
  AssetFinder noAssets_;
  References references_;
};

} // namespace

std::unique_ptr<SceneObject> TemplateFromJson(std::string_view json, const AssetFinder& findAsset,
                                              std::vector<std::string>* errors) {
  return TemplateReader(findAsset, errors).Read(json);
}

std::string TemplateToJson(const SceneObject& object) {
  return TemplateWriter(object).LaidOut();
}

} // namespace engine
