#include "engine/describe/MessagePack.h"

#include <bit>
#include <cmath>
#include <limits>

#include <msgpack.hpp>

#include "engine/describe/WholeNumber.h"

namespace engine {
namespace {

enum class Form : uint8_t { Nil, Truth, Signed, Unsigned, Float, Bytes, List, Map, Extension, None };

// What follows the first byte of a value: a number, length or count of that many bytes.
struct Format {
  Form form;
  uint8_t width;
};
constexpr Format formatsFromC0[] = {
    {Form::Nil, 0},       {Form::None, 0},      {Form::Truth, 0},     {Form::Truth, 0},     //
    {Form::Bytes, 1},     {Form::Bytes, 2},     {Form::Bytes, 4},                           // bin
    {Form::Extension, 1}, {Form::Extension, 2}, {Form::Extension, 4},                       //
    {Form::Float, 4},     {Form::Float, 8},                                                 //
    {Form::Unsigned, 1},  {Form::Unsigned, 2},  {Form::Unsigned, 4},  {Form::Unsigned, 8},  //
    {Form::Signed, 1},    {Form::Signed, 2},    {Form::Signed, 4},    {Form::Signed, 8},    //
    {Form::Extension, 0}, {Form::Extension, 0}, {Form::Extension, 0}, {Form::Extension, 0}, // of 1, 2, 4, 8
    {Form::Extension, 0},                                                                   // and 16 bytes
    {Form::Bytes, 1},     {Form::Bytes, 2},     {Form::Bytes, 4},                           // str, the classic raw
    {Form::List, 2},      {Form::List, 4},      {Form::Map, 2},       {Form::Map, 4},
};

// Lists of these travel as one string of bytes.
bool IsBytes(const Type& type) {
  return type.kind == Kind::List && type.element->kind == Kind::UInt8;
}

// Most values are small whole numbers, which lie in their first byte.
bool TakeSmall(const char*& at, const char* end, const Type& type, void* field) {
  const bool isInt = type.size == sizeof(int32_t) && (type.kind == Kind::Int32 || type.kind == Kind::Enum);
  if (!isInt || at == end || static_cast<uint8_t>(*at) >= 0x80) return false;
  *static_cast<int32_t*>(field) = *at++;
  return true;
}

} // namespace

// One value, or the head of a list or map.
struct MessagePackReader::Item {
  Form form;
  uint64_t bits; // the whole number, the truth value or the count
  double number;
  std::string_view bytes;

  WholeNumber Whole() const { return {bits, form == Form::Signed && static_cast<int64_t>(bits) < 0}; }
  bool IsWhole() const { return form == Form::Signed || form == Form::Unsigned; }
};

bool MessagePackReader::Fail(Problem problem, const char* what) {
  if (problem_ == Problem::None) {
    problem_ = problem;
    what_ = what;
  }
  return false;
}

std::string MessagePackReader::Error() const {
  return path_.Tell(what_) + " (byte " + std::to_string(Position()) + ")";
}

bool MessagePackReader::Load(size_t width, uint64_t& bits) {
  std::string_view bytes;
  if (!Take(width, bytes)) return false;
  bits = 0;
  for (char byte : bytes) bits = bits << 8 | static_cast<uint8_t>(byte);
  return true;
}

bool MessagePackReader::Take(size_t length, std::string_view& bytes) {
  if (static_cast<size_t>(end_ - at_) < length) return Fail(Problem::Incomplete, "the bytes end too early");
  bytes = {at_, length};
  at_ += length;
  return true;
}

bool MessagePackReader::Next(Item& item) {
  if (at_ == end_) return Fail(Problem::Incomplete, "the bytes end too early");
  uint8_t head = static_cast<uint8_t>(*at_++);
  if (head < 0x80 || head >= 0xE0) {
    item.form = Form::Signed;
    item.bits = static_cast<uint64_t>(static_cast<int8_t>(head));
    return true;
  }
  if (head < 0xA0) {
    item.form = head < 0x90 ? Form::Map : Form::List;
    item.bits = head & 0x0F;
    return true;
  }
  if (head < 0xC0) {
    item.form = Form::Bytes;
    return Take(head & 0x1F, item.bytes);
  }

  Format format = formatsFromC0[head - 0xC0];
  item.form = format.form;
  if (!Load(format.width, item.bits)) return false;
  switch (format.form) {
    case Form::None:
      return Fail(Problem::Malformed, "this is no MessagePack");
    case Form::Truth:
      item.bits = head & 1;
      return true;
    case Form::Signed: {
      int unused = 64 - 8 * format.width;
      item.bits = static_cast<uint64_t>(static_cast<int64_t>(item.bits << unused) >> unused);
      return true;
    }
    case Form::Float:
      item.number =
          format.width == 4 ? std::bit_cast<float>(static_cast<uint32_t>(item.bits)) : std::bit_cast<double>(item.bits);
      return true;
    case Form::Bytes:
      return Take(item.bits, item.bytes);
    case Form::Extension: // one byte more tells its type
      return Take(1 + (format.width > 0 ? item.bits : uint64_t(1) << (head - 0xD4)), item.bytes);
    default:
      return true;
  }
}

bool MessagePackReader::Skip() {
  Item item;
  for (uint64_t left = 1; left > 0; left--) {
    if (!Next(item)) return false;
    if (item.form == Form::List) left += item.bits;
    if (item.form == Form::Map) left += 2 * item.bits;
  }
  return true;
}

bool MessagePackReader::ReadListHead(uint32_t& count) {
  Item item;
  if (!Next(item)) return false;
  if (item.form != Form::List) return Fail(Problem::Unfitting, "a list is expected");
  count = static_cast<uint32_t>(item.bits);
  return true;
}

bool MessagePackReader::ReadBytes(std::string_view& bytes) {
  Item item;
  if (!Next(item)) return false;
  if (item.form != Form::Bytes) return Fail(Problem::Unfitting, "a text is expected");
  bytes = item.bytes;
  return true;
}

bool MessagePackReader::Read(const Type& type, void* field) {
  if (TakeSmall(at_, end_, type, field)) return true;

  constexpr char nil = '\xC0';
  if (type.kind == Kind::Optional || type.kind == Kind::Shared) {
    bool holds = at_ == end_ || *at_ != nil;
    std::byte* element = nullptr;
    if (!Make(type, field, holds, element)) return false;
    return holds ? Read(*type.element, element) : Skip();
  }

  Item item;
  if (!Next(item)) return false;
  if (item.form == Form::Nil) return true;
  if (item.form != Form::List) return ReadPlain(type, field, item);

  if (++depth_ > limits_.depth) return Fail(Problem::Unfitting, "it is nested too deeply");
  bool read = false;
  switch (type.kind) {
    case Kind::Record:
      read = ReadRecord(type.record().fields, field, item.bits);
      break;
    case Kind::List:
      read = ReadList(type, field, item.bits);
      break;
    case Kind::Vector2:
    case Kind::Vector3:
    case Kind::Vector4:
    case Kind::Quaternion:
    case Kind::Color: {
      auto* numbers = static_cast<float*>(field);
      read = item.bits == type.size / sizeof(float) || Fail(Problem::Unfitting, "another count of numbers is expected");
      for (size_t i = 0; read && i < item.bits; i++) read = Read(typeOf<float>, numbers + i);
      break;
    }
    default:
      return Fail(Problem::Unfitting, "no list is expected");
  }
  depth_--;
  return read;
}

bool MessagePackReader::ReadPlain(const Type& type, void* field, const Item& item) {
  Kind kind = type.kind == Kind::Enum ? type.element->kind : type.kind;
  if (item.IsWhole() && StoreWhole(kind, field, item.Whole())) return true;

  if (kind == Kind::Bool && item.form == Form::Truth) {
    *static_cast<bool*>(field) = item.bits != 0;
    return true;
  }
  if (kind == Kind::Text && item.form == Form::Bytes) {
    *static_cast<std::string*>(field) = std::string(item.bytes); // no larger than it must be
    return true;
  }
  if (IsBytes(type) && item.form == Form::Bytes) {
    std::byte* elements;
    if (!Make(type, field, item.bytes.size(), elements)) return false;
    std::copy_n(reinterpret_cast<const std::byte*>(item.bytes.data()), item.bytes.size(), elements);
    return true;
  }
  if ((kind == Kind::Float || kind == Kind::Double) && (item.form == Form::Float || item.IsWhole())) {
    double number = item.form == Form::Float      ? item.number
                    : item.form == Form::Unsigned ? static_cast<double>(item.bits)
                                                  : static_cast<double>(static_cast<int64_t>(item.bits));
    if (kind == Kind::Double) {
      *static_cast<double*>(field) = number;
      return true;
    }
    if (!std::isfinite(number) || std::abs(number) <= std::numeric_limits<float>::max()) {
      *static_cast<float*>(field) = static_cast<float>(number);
      return true;
    }
  }
  return Fail(Problem::Unfitting, "the value does not fit the field");
}

bool MessagePackReader::ReadList(const Type& type, void* field, size_t count) {
  // Each element takes a byte at least: nothing is made for those that can't be there.
  if (count > static_cast<size_t>(end_ - at_)) return Fail(Problem::Incomplete, "the bytes end too early");
  std::byte* elements;
  if (!Make(type, field, count, elements)) return false;
  for (size_t i = 0; i < count; i++) {
    if (!Read(*type.element, elements + i * type.element->size)) return path_.In(i);
  }
  return true;
}

bool MessagePackReader::ReadRecord(std::span<const Field> fields, void* record, size_t count) {
  for (size_t i = 0; i < count; i++) {
    if (i >= fields.size()) {
      if (!Skip()) return false;
      continue;
    }
    const Type& type = *fields[i].type;
    void* field = fields[i].In(record);
    if (!TakeSmall(at_, end_, type, field) && !Read(type, field)) return path_.In(fields[i].name);
  }
  return true;
}

bool MessagePackReader::Make(const Type& type, void* field, size_t count, std::byte*& elements) {
  memory_ += count * type.element->size;
  if (memory_ > limits_.memory) return Fail(Problem::Unfitting, "it holds too much");
  type.resize(field, 0); // none of the old ones shall show through
  elements = static_cast<std::byte*>(type.resize(field, count));
  return true;
}

namespace {

struct Buffer {
  std::string& bytes;
  void write(const char* data, size_t size) { bytes.append(data, size); }
};

void Pack(msgpack::packer<Buffer>& packer, const Type& type, const void* field);

void PackBytes(msgpack::packer<Buffer>& packer, const char* bytes, size_t size) {
  packer.pack_v4raw(static_cast<uint32_t>(size));
  packer.pack_v4raw_body(bytes, static_cast<uint32_t>(size));
}

// The library would write whole numbers for floats that are whole.
template <class Bits>
void PackFloat(msgpack::packer<Buffer>& packer, char head, Bits bits) {
  char bytes[1 + sizeof(Bits)] = {head};
  for (size_t i = sizeof(Bits); i > 0; i--, bits >>= 8) bytes[i] = static_cast<char>(bits);
  packer.pack_v4raw_body(bytes, sizeof bytes);
}

void PackList(msgpack::packer<Buffer>& packer, std::span<const std::byte> elements, const Type& element) {
  packer.pack_array(static_cast<uint32_t>(elements.size() / element.size));
  for (size_t at = 0; at < elements.size(); at += element.size) Pack(packer, element, &elements[at]);
}

void Pack(msgpack::packer<Buffer>& packer, const Type& type, const void* field) {
  switch (type.kind) {
    case Kind::Bool:
      packer.pack(*static_cast<const bool*>(field));
      break;
    case Kind::Float:
      PackFloat(packer, '\xCA', std::bit_cast<uint32_t>(*static_cast<const float*>(field)));
      break;
    case Kind::Double:
      PackFloat(packer, '\xCB', std::bit_cast<uint64_t>(*static_cast<const double*>(field)));
      break;
    case Kind::Text: {
      auto& text = *static_cast<const std::string*>(field);
      PackBytes(packer, text.data(), text.size());
      break;
    }
    case Kind::Enum:
      Pack(packer, *type.element, field);
      break;
    case Kind::Record: {
      std::span<const Field> fields = type.record().fields;
      packer.pack_array(static_cast<uint32_t>(fields.size()));
      for (const Field& inner : fields) Pack(packer, *inner.type, inner.In(field));
      break;
    }
    case Kind::List: {
      std::span<const std::byte> elements = type.Elements(field);
      if (IsBytes(type)) {
        PackBytes(packer, reinterpret_cast<const char*>(elements.data()), elements.size());
      } else {
        PackList(packer, elements, *type.element);
      }
      break;
    }
    case Kind::Optional:
    case Kind::Shared: {
      std::span<const std::byte> held = type.Elements(field);
      held.empty() ? void(packer.pack_nil()) : Pack(packer, *type.element, held.data());
      break;
    }
    case Kind::Ref: // means nothing elsewhere
      packer.pack_nil();
      break;
    case Kind::Vector2:
    case Kind::Vector3:
    case Kind::Vector4:
    case Kind::Quaternion:
    case Kind::Color:
      PackList(packer, {static_cast<const std::byte*>(field), type.size}, typeOf<float>);
      break;
    default: {
      WholeNumber number = LoadWhole(type.kind, field);
      number.isNegative ? packer.pack_int64(static_cast<int64_t>(number.bits)) : packer.pack_uint64(number.bits);
    }
  }
}

} // namespace

void MessagePackWriter::Write(const Type& type, const void* thing) {
  Buffer buffer{buffer_};
  msgpack::packer<Buffer> packer(buffer);
  Pack(packer, type, thing);
}

void MessagePackWriter::WriteListHead(uint32_t count) {
  Buffer buffer{buffer_};
  msgpack::packer<Buffer>(buffer).pack_array(count);
}

void MessagePackWriter::WriteBytes(std::string_view bytes) {
  Buffer buffer{buffer_};
  msgpack::packer<Buffer> packer(buffer);
  PackBytes(packer, bytes.data(), bytes.size());
}

} // namespace engine
