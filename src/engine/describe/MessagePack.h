#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/describe/Description.h"
#include "engine/describe/ReadResult.h"

namespace engine {

// Described things in MessagePack. A record is an array of its fields in declared order: what is missing at its end
// keeps what it holds, what is surplus is ignored. Texts and lists of uint8_t are written in the classic raw formats,
// whole numbers in the shortest one; every format is read.
template <class T>
ReadResult FromMessagePack(std::string_view bytes, T& thing);
template <class T>
std::string ToMessagePack(const T& thing);

struct MessagePackLimits {
  int depth = 100;
  size_t memory = size_t(256) << 20; // of all list elements and shared records together
};

// Reads value by value, for bytes that hold more than one or whose class only shows on the way.
class MessagePackReader {
 public:
  enum class Problem {
    None,
    Incomplete, // the bytes end inside a value
    Malformed,  // no MessagePack
    Unfitting,  // well formed, but not what was asked for or above a limit
  };

  // The bytes must stay while it reads.
  explicit MessagePackReader(std::string_view bytes, MessagePackLimits limits = {})
      : start_(bytes.data()), at_(start_), end_(start_ + bytes.size()), limits_(limits) {}

  template <class T>
  bool Read(T& thing) {
    return Read(typeOf<T>, &thing);
  }
  bool Read(const Type& type, void* thing);
  // Steps into a list: that many values follow.
  bool ReadListHead(uint32_t& count);
  // A text or bytes, as they lie there.
  bool ReadBytes(std::string_view& bytes);
  bool Skip();

  bool AtEnd() const { return at_ == end_; }
  size_t Position() const { return at_ - start_; }
  Problem WhatFailed() const { return problem_; }
  std::string Error() const;

 private:
  struct Item;

  bool Next(Item& item);
  bool Load(size_t width, uint64_t& bits);
  bool Take(size_t length, std::string_view& bytes);

  bool ReadPlain(const Type& type, void* field, const Item& item);
  bool ReadList(const Type& type, void* field, size_t count);
  bool ReadRecord(std::span<const Field> fields, void* record, size_t count);
  // Gives a list, optional or shared field that many new elements.
  bool Make(const Type& type, void* field, size_t count, std::byte*& elements);
  bool Fail(Problem problem, const char* what);

  const char* start_;
  const char* at_;
  const char* end_;
  MessagePackLimits limits_;
  int depth_ = 0;
  size_t memory_ = 0;
  Problem problem_ = Problem::None;
  const char* what_ = "";
  FieldPath path_;
};

// Adds values to the end of a buffer.
class MessagePackWriter {
 public:
  explicit MessagePackWriter(std::string& buffer) : buffer_(buffer) {}

  template <class T>
  void Write(const T& thing) {
    Write(typeOf<T>, &thing);
  }
  void Write(const Type& type, const void* thing);
  // As many values must follow.
  void WriteListHead(uint32_t count);
  void WriteBytes(std::string_view bytes);

 private:
  std::string& buffer_;
};

template <class T>
ReadResult FromMessagePack(std::string_view bytes, T& thing) {
  MessagePackReader reader(bytes);
  return {reader.Read(thing) ? "" : reader.Error()};
}

template <class T>
std::string ToMessagePack(const T& thing) {
  std::string bytes;
  MessagePackWriter(bytes).Write(thing);
  return bytes;
}

} // namespace engine
