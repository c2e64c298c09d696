#include "engine/describe/Json.h"

#include <charconv>
#include <cmath>

#include <simdjson.h>

#include "engine/describe/JsonScanner.h"
#include "engine/describe/WholeNumber.h"
#include "engine/text/Numbers.h"
#include "engine/text/Utf.h"

namespace engine {
namespace {

// A short text can ask for much: "{}" is a whole record. No honest one needs more.
constexpr size_t MaxMemory = size_t(1) << 30;

class Reader {
 public:
  Reader(std::string_view json, JsonReferences* references, const char* document)
      : scanner_(json, document), references_(references) {}

  ReadResult ReadAll(const Type& type, void* thing) {
    if (Read(type, thing) && (scanner_.AtEnd() || scanner_.Fail("more text follows"))) return {};
    return {path_.Tell(scanner_.Error())};
  }

 private:
  bool Read(const Type& type, void* field) {
    // Most values are plain whole numbers.
    uint64_t number;
    if (type.kind == Kind::Int32 && scanner_.TakePlain(number, std::numeric_limits<int32_t>::max())) {
      *static_cast<int32_t*>(field) = static_cast<int32_t>(number);
      return true;
    }
    if (type.kind == Kind::Int64 && scanner_.TakePlain(number, std::numeric_limits<int64_t>::max())) {
      *static_cast<int64_t*>(field) = static_cast<int64_t>(number);
      return true;
    }
    return ReadAny(type, field);
  }

  bool ReadAny(const Type& type, void* field) {
    char next = scanner_.Next();
    if (next == 'n') return ReadNull(type, field);
    switch (type.kind) {
      case Kind::Bool:
        *static_cast<bool*>(field) = next == 't';
        return next == 't' || next == 'f' ? scanner_.ReadWord(next == 't' ? "true" : "false")
                                          : scanner_.Fail("true or false is expected");
      case Kind::Float:
        return ReadFloat(*static_cast<float*>(field), ParseFloat);
      case Kind::Double:
        return ReadFloat(*static_cast<double*>(field), ParseDouble);
      case Kind::Text:
        return scanner_.ReadText(*static_cast<std::string*>(field));
      case Kind::Enum:
        return next == '"' && type.names ? ReadMember(type, field) : ReadWhole(type.element->kind, field);
      case Kind::Record:
        return ReadRecord(type.record().fields, field);
      case Kind::List:
        return ReadList(type, field);
      case Kind::Optional:
      case Kind::Shared:
        return Allow(*type.element) && Read(*type.element, type.resize(field, 1));
      case Kind::Ref:
        return ReadReference(type, field);
      case Kind::Vector2:
      case Kind::Vector3:
      case Kind::Vector4:
      case Kind::Quaternion:
      case Kind::Color:
        return ReadFloats(static_cast<float*>(field), type.size / sizeof(float));
      default:
        return ReadWhole(type.kind, field);
    }
  }

  bool ReadNull(const Type& type, void* field) {
    if (type.kind == Kind::Optional || type.kind == Kind::Shared) type.resize(field, 0);
    if (type.kind == Kind::Ref) type.set(field, nullptr);
    return scanner_.ReadWord("null");
  }

  bool ReadWhole(Kind kind, void* field) {
    WholeNumber number;
    if (!scanner_.ReadWhole(number)) return false;
    return StoreWhole(kind, field, number) || scanner_.Fail(JsonScanner::TooLarge);
  }

  template <class Float, class Parse>
  bool ReadFloat(Float& field, Parse parse) {
    std::string_view written;
    if (!scanner_.ReadNumber(written)) return false;
    auto number = parse(written);
    if (number) field = *number;
    return number || scanner_.Fail(JsonScanner::TooLarge);
  }

  bool ReadFloats(float* fields, size_t count) {
    size_t read = 0;
    bool isList = scanner_.ReadList([&] { return read < count && ReadFloat(fields[read++], ParseFloat); });
    return (isList && read == count) || scanner_.Fail("another count of numbers is expected");
  }

  bool ReadMember(const Type& type, void* field) {
    if (!scanner_.ReadText(text_)) return false;
    std::optional<int64_t> value = type.names().ValueOf(text_);
    return (value && StoreWhole(type.element->kind, field, WholeNumber::Of(*value))) ||
           scanner_.Fail("the enumeration has no such member");
  }

  bool ReadReference(const Type& type, void* field) {
    if (!references_) return scanner_.Fail("a reference can't be read here");
    if (!scanner_.ReadText(text_)) return false;
    references_->Set(type, field, text_);
    return true;
  }

  bool ReadList(const Type& type, void* field) {
    const Type& element = *type.element;
    size_t count = 0;
    type.resize(field, 0);
    return scanner_.ReadList([&] {
      if (!Allow(element)) return false;
      auto* elements = static_cast<std::byte*>(type.resize(field, count + 1));
      return Read(element, elements + element.size * count++) || path_.In(count - 1);
    });
  }

  bool ReadRecord(std::span<const Field> fields, void* record) {
    size_t expected = 0;
    return scanner_.ReadObject([&] {
      const Field* field = nullptr;
      if (expected < fields.size() && scanner_.TakeKey(fields[expected].name)) {
        field = &fields[expected++];
      } else {
        if (!scanner_.ReadKey(text_)) return false;
        field = Find(fields, expected);
        if (!field) return scanner_.SkipValue();
        expected = field - fields.data() + 1;
      }
      return Read(*field->type, field->In(record)) || path_.In(field->name);
    });
  }

  // The field whose name was read, most likely one soon after the expected one.
  const Field* Find(std::span<const Field> fields, size_t expected) const {
    for (size_t i = expected; i < fields.size(); i++) {
      if (fields[i].name == text_) return &fields[i];
    }
    for (size_t i = 0; i < expected; i++) {
      if (fields[i].name == text_) return &fields[i];
    }
    return nullptr;
  }

  bool Allow(const Type& element) {
    memory_ += element.size;
    return memory_ <= MaxMemory || scanner_.Fail("it holds too much");
  }

  JsonScanner scanner_;
  JsonReferences* references_;
  std::string text_; // the key, member or reference just read
  FieldPath path_;
  size_t memory_ = 0;
};

class Writer {
 public:
  Writer(std::string& json, JsonReferences* references) : json_(json), references_(references) {}

  void Write(const Type& type, const void* field) {
    switch (type.kind) {
      case Kind::Bool:
        json_ += *static_cast<const bool*>(field) ? "true" : "false";
        break;
      case Kind::Float:
        WriteFloat(*static_cast<const float*>(field));
        break;
      case Kind::Double:
        WriteFloat(*static_cast<const double*>(field));
        break;
      case Kind::Text:
        AppendJsonText(json_, *static_cast<const std::string*>(field));
        break;
      case Kind::Enum:
        WriteEnum(type, field);
        break;
      case Kind::Record:
        WriteRecord(type.record().fields, field);
        break;
      case Kind::List:
        WriteList(type.Elements(field), *type.element);
        break;
      case Kind::Optional:
      case Kind::Shared:
        if (auto held = type.Elements(field); held.empty()) {
          json_ += "null";
        } else {
          Write(*type.element, held.data());
        }
        break;
      case Kind::Ref:
        WriteReference(type, field);
        break;
      case Kind::Vector2:
      case Kind::Vector3:
      case Kind::Vector4:
      case Kind::Quaternion:
      case Kind::Color:
        WriteList({static_cast<const std::byte*>(field), type.size}, typeOf<float>);
        break;
      default:
        WriteWhole(type.kind, field);
    }
  }

 private:
  template <class... Arguments>
  void WriteNumber(Arguments... arguments) {
    char digits[32];
    json_.append(digits, std::to_chars(digits, std::end(digits), arguments...).ptr);
  }

  void WriteWhole(Kind kind, const void* field) {
    WholeNumber number = LoadWhole(kind, field);
    number.isNegative ? WriteNumber(static_cast<int64_t>(number.bits)) : WriteNumber(number.bits);
  }

  template <class Float>
  void WriteFloat(Float number) {
    std::isfinite(number) ? WriteNumber(number) : void(json_ += "null"); // JSON has no other word for it
  }

  void WriteEnum(const Type& type, const void* field) {
    std::string_view name;
    if (references_ && type.names) name = type.names().NameOf(LoadWhole(type.element->kind, field).bits);
    name.empty() ? WriteWhole(type.element->kind, field) : AppendJsonText(json_, name);
  }

  void WriteReference(const Type& type, const void* field) {
    std::string name = references_ ? references_->NameOf(type, field) : "";
    name.empty() ? void(json_ += "null") : AppendJsonText(json_, name);
  }

  void WriteRecord(std::span<const Field> fields, const void* record) {
    json_ += '{';
    for (const Field& field : fields) {
      if (&field != fields.data()) json_ += ',';
      ((json_ += '"') += field.name) += "\":";
      Write(*field.type, field.In(record));
    }
    json_ += '}';
  }

  void WriteList(std::span<const std::byte> elements, const Type& element) {
    json_ += '[';
    for (size_t at = 0; at < elements.size(); at += element.size) {
      if (at > 0) json_ += ',';
      Write(element, &elements[at]);
    }
    json_ += ']';
  }

  std::string& json_;
  JsonReferences* references_;
};

} // namespace

ReadResult ReadJson(std::string_view json, const Type& type, void* thing, JsonReferences* references,
                    const char* document) {
  // One broken character, say in a player's name, must not lose the rest.
  if (!simdjson::validate_utf8(json)) return ReadJson(ToUtf8(ToUtf16(json)), type, thing, references);
  return Reader(json, references, document).ReadAll(type, thing);
}

void AppendJson(std::string& json, const Type& type, const void* thing, JsonReferences* references) {
  Writer(json, references).Write(type, thing);
}

void AppendJsonText(std::string& json, std::string_view text) {
  if (!simdjson::validate_utf8(text)) return AppendJsonText(json, ToUtf8(ToUtf16(text)));
  json += '"';
  const char* end = text.data() + text.size();
  for (const char* at = text.data();; at++) {
    const char* plain = at;
    at = EndOfPlainText(at, end);
    json.append(plain, at);
    if (at == end) break;
    constexpr std::string_view controls = "\b\f\n\r\t", letters = "bfnrt";
    json += '\\';
    if (size_t control = controls.find(*at); control != controls.npos) {
      json += letters[control];
    } else if (static_cast<uint8_t>(*at) >= ' ') {
      json += *at;
    } else {
      constexpr char digits[] = "0123456789abcdef";
      ((json += "u00") += digits[*at >> 4]) += digits[*at & 15];
    }
  }
  json += '"';
}

} // namespace engine
