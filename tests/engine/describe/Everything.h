/*
 * Gives the JSON and MessagePack tests one record to share. Full sets each field to something
 * other than its default, often at the edge of its range, so that a field lost on the way shows.
 */
#pragma once

#include "engine/describe/Description.h"

// A record with a field of every kind.
enum class Mood : int8_t { Calm = 0, Angry = -3, not_ = 7 };
ENUM_NAMES(Mood, Calm, Angry, not_)

struct Part {
  // Not 0, so that an id nobody has read can be told from one read as 0.
  int32_t id = 5;
  std::string name;
  friend bool operator==(const Part&, const Part&) = default;
  DESCRIBE(Part, id, name)
};

struct Everything {
  bool flag = false;
  int8_t tiny = 0;
  int64_t large = 0;
  uint64_t huge = 0;
  float single = 0;
  double wide = 0;
  std::string text;
  Mood mood = Mood::Calm;
  Part part;
  std::vector<int32_t> numbers;
  std::vector<Part> parts;
  std::vector<uint8_t> bytes;
  std::optional<int32_t> maybe;
  std::shared_ptr<Part> log;
  engine::Vector3 place{0};
  engine::Color color;
  int32_t class_ = 0;
  int32_t renamed = 0;
  // This order is the order in both formats. JSON drops the underscore of class_, and a pair gives
  // a field another name.
  DESCRIBE(Everything, flag, tiny, large, huge, single, wide, text, mood, part, numbers, parts, bytes, maybe, log,
           place, color, class_, (renamed, "other-name"))

  static Everything Full() {
    Everything all;
    all.flag = true;
    all.tiny = -128;
    all.large = INT64_MIN;
    all.huge = UINT64_MAX;
    all.single = 0.1f;
    all.wide = 1e300;
    all.text = "a \"b\" \\ \n\x01 / 日本 \U0001F600";
    all.mood = Mood::Angry;
    all.part = {-1, "p"};
    all.numbers = {0, -33, 70000};
    all.parts = {{1, "x"}, {2, ""}};
    all.bytes = {0, 255};
    // Present, though 0: it must not come back as absent.
    all.maybe = 0;
    all.log = std::make_shared<Part>(Part{3, "log"});
    all.place = {1, 2.5f, -3};
    all.color = {1, 0.5f, 0, 0.25f};
    all.class_ = 8;
    all.renamed = 9;
    return all;
  }
};
