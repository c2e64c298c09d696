/*
 * Covers the way from CSV text to fields, from fields to typed values, and from rows to commands
 * played over time. The plain reader is a cursor that reads within one line until NextLine moves
 * it on; the reader with named columns hands out fields in the order of the names asked for; the
 * sequencer runs lines as commands, frame by frame, and stops at waits.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/text/CsvReader.h"
#include "core/text/CsvSequencer.h"
#include "core/text/NamedColumnCsvReader.h"
#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"

enum class Side { Left, Right };
ENUM_NAMES(Side, Left, Right)

using Fields = std::vector<std::string>;

Fields FieldsOfLine(CsvReader& reader) {
  Fields fields;
  for (std::string field; reader.Read(field);) fields.push_back(field);
  return fields;
}

TEST(CsvReader, ReadsFields) {
  // A quote counts only at the start of a field, so 5"6 stays as it is. Inside quotes a doubled
  // quote gives one, a lone one is dropped, and so is every \r. An empty field between commas is
  // given, but not one after the last comma.
  const std::pair<const char*, Fields> lines[] = {
      {"a,\"b,c\",d", {"a", "b,c", "d"}},
      {"a,,b", {"a", "", "b"}},
      {"a,", {"a"}},
      {"", {}},
      {"5\"6,x", {"5\"6", "x"}},
      {"\"say \"\"hi\"\" now\"", {"say \"hi\" now"}},
      {"\"a\"b\",c", {"ab", "c"}},
      {"\"open, to the end", {"open, to the end"}},
      {"\"1\r\n2\n3\r4\",5", {"1\n2\n34", "5"}},
      {"\u3042,\"\u3044\"", {"\u3042", "\u3044"}},
  };
  for (const auto& [line, fields] : lines) {
    CsvReader reader(line);
    EXPECT_EQ(FieldsOfLine(reader), fields) << line;
    EXPECT_TRUE(reader.isAllEnd()) << line;
  }
}

TEST(CsvReader, CountsLines) {
  CsvReader reader("a,b\r\n\"c\r\nd\",\"e\"\ng\rh");
  std::vector<std::pair<int, Fields>> lines;
  do {
    CsvReader line = reader; // a cursor of its own
    lines.emplace_back(line.lineNumber(), FieldsOfLine(line));
  } while (reader.NextLine());
  const std::vector<std::pair<int, Fields>> expected = {{1, {"a", "b"}}, {2, {"c\nd", "e"}}, {4, {"g"}}, {5, {"h"}}};
  EXPECT_EQ(lines, expected);
  EXPECT_FALSE(CsvReader("a\r").NextLine());
  EXPECT_TRUE(CsvReader("a\n").NextLine());
}

TEST(CsvReader, GivesValuesAndDefaults) {
  CsvReader reader("-12x,x,,9000000000,-2.5,Right,right,word,,nine");
  int number;
  EXPECT_TRUE(reader.Pop(number));
  // Parsing stops at the x. The next field, a bare "x", is present and so gives 0 and true; the
  // default is kept for an empty field or the end of the line.
  EXPECT_EQ(number, -12);
  EXPECT_TRUE(reader.Pop(number, 5));
  EXPECT_EQ(number, 0);
  EXPECT_FALSE(reader.Pop(number, 5));
  EXPECT_EQ(number, 5);
  int64_t longNumber;
  EXPECT_TRUE(reader.Pop(longNumber));
  EXPECT_EQ(longNumber, 9000000000);
  float fraction;
  EXPECT_TRUE(reader.Pop(fraction));
  EXPECT_EQ(fraction, -2.5f);
  Side side;
  EXPECT_TRUE(reader.PopEnum(side));
  EXPECT_EQ(side, Side::Right);
  EXPECT_FALSE(reader.PopEnum(side));
  EXPECT_EQ(side, Side::Left);
  std::string text;
  EXPECT_TRUE(reader.Pop(text));
  EXPECT_EQ(text, "word");
  EXPECT_FALSE(reader.Pop(text, "none"));
  EXPECT_EQ(text, "none");
  // Without a default a word that is no number throws, but the field is used up all the same: the
  // next Pop is at the end of the line and gives its default.
  EXPECT_THROW(reader.Pop(fraction), std::invalid_argument);
  EXPECT_FALSE(reader.Pop(fraction, 1.5f));
  EXPECT_EQ(fraction, 1.5f);
}

// The names set the order: b gives 2, the missing column gives null but still takes its turn, and
// a gives 1 from the first of the two columns called a, not 9.
TEST(NamedColumnCsvReader, GivesFieldsInTheOrderOfTheNames) {
  NamedColumnCsvReader reader("a,b,,a,c\n1,2,x,9,Right\n3\n,4,,,1.5", "b,missing,a,c");
  std::string text;
  int number;
  Side side;
  ASSERT_TRUE(reader.ReadLine());
  EXPECT_TRUE(reader.Pop(text));
  EXPECT_EQ(text, "2");
  EXPECT_EQ(reader.Pop(), nullptr);
  EXPECT_TRUE(reader.Pop(number));
  EXPECT_EQ(number, 1);
  EXPECT_TRUE(reader.PopEnum(side));
  EXPECT_EQ(side, Side::Right);
  EXPECT_FALSE(reader.Pop(text, "end"));
  EXPECT_EQ(text, "end");

  ASSERT_TRUE(reader.ReadLine()); // a short row keeps the rest of the former one
  EXPECT_EQ(*reader.Pop(), "2");
  ASSERT_TRUE(reader.ReadLine());
  EXPECT_EQ(*reader.Pop(), "4");
  reader.Pop();
  EXPECT_FALSE(reader.Pop(number, 7));
  EXPECT_EQ(number, 7);
  float fraction;
  EXPECT_TRUE(reader.Pop(fraction));
  EXPECT_EQ(fraction, 1.5f);
  EXPECT_FALSE(reader.ReadLine());
}

TEST(NamedColumnCsvReader, FindsHeaderAndRowsByTheirLines) {
  NamedColumnCsvReader reader("title\nname\nunits\n7\n", "name", 2, 4);
  ASSERT_TRUE(reader.ReadLine());
  EXPECT_EQ(*reader.Pop(), "7");
  EXPECT_FALSE(reader.ReadLine());
  EXPECT_FALSE(NamedColumnCsvReader("name\n7", "name", 5, 6).ReadLine());
}

class Script : public CsvSequencer {
 public:
  std::string played;

 protected:
  // The base class goes first and returns true for what it handled itself, such as wait; the rest
  // is noted as played.
  bool OnCommandLine() override {
    if (CsvSequencer::OnCommandLine()) return true;
    std::string parameter;
    Pop(parameter);
    played += nowCommand + parameter + " ";
    return true;
  }
  bool IsSkip(std::string_view command) const override { return command == "skip"; }

  COMPONENT(Script, CsvSequencer)
};

// Nothing runs before Play. Then one frame plays a and b, drops the skipped line, passes the wait
// of 0 and stops at 0.25, which takes two more frames of 0.125. These steps are exact in binary,
// so their sum meets the wait without rounding.
TEST(CsvSequencer, PlaysLinesUntilAWaitHoldsThem) {
  engine::ManualClock clock;
  engine::World world;
  auto& script = engine::SceneObject::Create("script").Add<Script>();
  const auto frame = [&](double seconds) {
    clock.Pass(seconds);
    world.Frame();
    return script.played;
  };
  script.Initialize("a,1\nskip,me\nb\nwait,0\nwait,0.25\nc\nwait,0.25");
  EXPECT_EQ(frame(0.125), "");
  script.Play();
  EXPECT_EQ(frame(0.125), "a1 b ");
  EXPECT_EQ(frame(0.125), "a1 b ");
  EXPECT_EQ(frame(0.125), "a1 b c ");
  frame(0.125);
  EXPECT_TRUE(script.isPlaying); // the last wait runs out first
  frame(0.125);
  EXPECT_FALSE(script.isPlaying);
}
