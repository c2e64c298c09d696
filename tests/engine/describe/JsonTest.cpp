/*
 * Turns described records into JSON and back, first against one fixed text with every field, then
 * with partial, wrong and cut input. FromJson fills an object that exists already; its result
 * converts to true on success, and otherwise its error says what was wrong. JsonValue reads text
 * that has no record behind it, while LayOutJson and DebugText write for human eyes.
 */
#include "Everything.h"
#include "engine/describe/DebugText.h"
#include "engine/describe/JsonValue.h"

using namespace engine;

namespace {

struct Base {
  virtual ~Base() = default;
  int32_t first = 1;
  DESCRIBE(Base, first)
};
struct Interface {
  virtual ~Interface() = default;
};
struct Derived : Interface, Base { // the base's fields do not lie where it alone would have them
  int32_t second = 2;
  DESCRIBE_FROM(Derived, Base, second)
};

const std::string fullText =
    R"({"flag":true,"tiny":-128,"large":-9223372036854775808,"huge":18446744073709551615,"single":0.1,"wide":1e+300,)"
    R"("text":"a \"b\" \\ \n\u0001 / 日本 😀","mood":-3,"part":{"id":-1,"name":"p"},"numbers":[0,-33,70000],)"
    R"("parts":[{"id":1,"name":"x"},{"id":2,"name":""}],"bytes":[0,255],"maybe":0,"log":{"id":3,"name":"log"},)"
    R"("place":[1,2.5,-3],"color":[1,0.5,0,0.25],"class":8,"other-name":9})";

} // namespace

TEST(Json, WritesInDeclaredOrderAndReadsTheSameBack) {
  EXPECT_EQ(ToJson(Everything::Full()), fullText);
  EXPECT_EQ(ToJson(Everything()), R"({"flag":false,"tiny":0,"large":0,"huge":0,"single":0,"wide":0,"text":"","mood":0,)"
                                  R"("part":{"id":5,"name":""},"numbers":[],"parts":[],"bytes":[],"maybe":null,)"
                                  R"("log":null,"place":[0,0,0],"color":[0,0,0,0],"class":0,"other-name":0})");
  EXPECT_EQ(ToJson(std::vector<std::string>{"a", "b"}), R"(["a","b"])");
  EXPECT_EQ(ToJson(Derived()), R"({"first":1,"second":2})");
  // The byte FF can't occur in UTF-8, so the replacement character takes its place and the output
  // stays valid.
  EXPECT_EQ(ToJson(std::string("broken \xFF")), "\"broken \uFFFD\"");

  Everything read;
  EXPECT_EQ(FromJson(fullText, read).error, "");
  EXPECT_EQ(ToJson(read), fullText);
  Derived derived;
  // Keys may come in another order than declared, and the base's fields are found as well: 3 * 10
  // + 4 = 34.
  EXPECT_TRUE(FromJson(R"({"second":4,"first":3})", derived));
  EXPECT_EQ(derived.first * 10 + derived.second, 34);
}

TEST(Json, KeepsWhatTheTextLeavesOut) {
  // A full record shows what is kept: tiny stays -128 under a null, and part keeps its id of -1
  // while its name changes. The list of numbers is replaced as a whole, and null empties maybe.
  Everything thing = Everything::Full();
  std::shared_ptr<Part> before = thing.log;
  ReadResult result = FromJson(R"( { "other-name" : 1 , "unknown":{"a":[1,{"b":null}],"c":"\"}"}, "tiny":null,
    "numbers":[1], "part":{"name":"q"}, "mood":"not", "text":"\ud83d\ude00\ud800\u0041", "maybe":null,
    "log":{} } )",
                               thing);
  EXPECT_EQ(result.error, "");
  EXPECT_EQ(thing.renamed, 1);
  EXPECT_EQ(thing.tiny, -128);
  EXPECT_EQ(thing.numbers, std::vector<int32_t>{1});
  EXPECT_EQ(thing.part, (Part{-1, "q"}));
  // Enumerations are written as numbers but are also read by name, here without the underscore.
  EXPECT_EQ(thing.mood, Mood::not_);
  EXPECT_EQ(thing.text, "😀\uFFFDA");
  EXPECT_FALSE(thing.maybe);
  EXPECT_EQ(*thing.log, Part()); // a new one: who holds the old one keeps it
  EXPECT_EQ(before->id, 3);

  std::string broken = "{\"text\":\"a\xFF\"}";
  EXPECT_TRUE(FromJson(broken, thing));
  EXPECT_EQ(thing.text, "a\uFFFD");
}

TEST(Json, ErrorsNameFieldAndPlace) {
  // The place is where reading stopped, just behind the value: in the first case 128 fills columns
  // 9 to 11, so column 12 is named. A list adds its index to the path, as in parts[1].id.
  const std::pair<const char*, const char*> cases[] = {
      {R"({"tiny":128})", "tiny: the number is out of the field's range (line 1, column 12)"},
      {"{\n \"parts\":[{},{\"id\":2147483648}]}",
       "parts[1].id: the number is out of the field's range (line 2, column 30)"},
      {R"({"huge":-1})", "huge: the number is out"},
      {R"({"huge":18446744073709551616})", "huge: the number is out"},
      {R"({"large":-9223372036854775809})", "large: the number is out"},
      {R"({"large":1.5})", "large: a whole number is expected"},
      {R"({"large":"1"})", "large: a whole number is expected"},
      {R"({"large":01})", "large: a whole number is expected"},
      {R"({"single":1e39})", "single: the number is out"},
      {R"({"single":.5})", "single: a number is expected"},
      {R"({"flag":1})", "flag: true or false is expected"},
      {R"({"mood":"Sad"})", "mood: the enumeration has no such member"},
      {R"({"place":[1,2]})", "place: another count of numbers"},
      {R"({"place":[1,2,3,4]})", "place: another count of numbers"},
      {R"({"numbers":{}})", "numbers: a list is expected"},
      {R"({"text":"a)", "text: the text does not end"},
      {"{\"text\":\"a\nb\"}", "text: a text holds a control character"},
      {R"({"text":"\x"})", "text: an unknown escape"},
      {R"({"text":"\u12)", "text: an unknown escape"},
      {R"({"flag":true)", "',' or '}' is expected"},
      {R"({"flag":true,})", "a key is expected"},
      {R"({"flag" true})", "':' is expected"},
      {R"({} x)", "more text follows"},
      {R"({"x":tru})", "a value is expected"},
      {"", "an object is expected"},
  };
  for (const auto& [json, error] : cases) {
    Everything thing;
    // Only the beginning is compared, so a case may leave out the place or the end of the message.
    EXPECT_THAT(FromJson(json, thing).error, testing::StartsWith(error)) << json;
  }
}

TEST(Json, SurvivesEveryCutAndDeepNesting) {
  // Each cut lacks at least the closing brace, so none may pass as complete.
  for (size_t length = 0; length < fullText.size(); length++) {
    // In memory of its own, so that a read past the end is found.
    std::vector<char> cut(fullText.begin(), fullText.begin() + length);
    Everything thing;
    EXPECT_FALSE(FromJson({cut.data(), cut.size()}, thing));
  }
  Everything thing;
  // No field is called x, so this value is only skipped; the limit on depth must hold there too,
  // or a million brackets could exhaust the stack of a recursive reader.
  std::string deep = "{\"x\":" + std::string(1'000'000, '[');
  EXPECT_THAT(FromJson(deep, thing).error, testing::StartsWith("it is nested too deeply"));
}

TEST(JsonValue, ReadsFreeForms) {
  JsonValue value;
  // The text in the list holds a brace, a bracket and an escaped quote, which must not end
  // anything early. The last number is 2^53 + 1, which a double can't hold, so it must not pass
  // through one.
  ASSERT_TRUE(JsonValue::Parse(R"( {"a":[1,"}\"]\\",{"id":3}],"b":null,"\u0063":9007199254740993} )", value));
  std::vector<JsonValue> elements = value["a"].Elements();
  ASSERT_EQ(elements.size(), 3u);
  EXPECT_EQ(elements[0].As<int>(), 1);
  // A value of another kind gives the fallback instead of an error.
  EXPECT_EQ(elements[1].As<int>(-1), -1);
  EXPECT_EQ(elements[1].As<std::string>(), "}\"]\\");
  EXPECT_EQ(elements[2].As<Part>().id, 3);
  EXPECT_EQ(value["c"].As<int64_t>(), 9007199254740993);
  // A missing key reads as null, and so does a key looked up in that, so a path needs no check at
  // each step.
  EXPECT_TRUE(value["b"].IsNull() && value["none"]["deeper"].IsNull());
  EXPECT_EQ(value["none"].As<int>(4), 4);
  EXPECT_FALSE(JsonValue::Parse("[1,]", value));

  // The short list stays on one line, while the one with 100 letters is broken into a line for
  // each element.
  std::string wide = R"({"short":[1,{}],"long":[")" + std::string(100, 'x') + R"(",2]})";
  ASSERT_TRUE(JsonValue::Parse(wide, value));
  EXPECT_EQ(LayOutJson(value),
            "{\n  \"short\": [1, {}],\n  \"long\": [\n    \"" + std::string(100, 'x') + "\",\n    2\n  ]\n}\n");
}

TEST(DebugText, ShowsWhatLiesInside) {
  Everything thing;
  thing.mood = Mood::Angry;
  thing.numbers = {1, 2};
  thing.parts = {{1, "x"}};
  std::string text = DebugText(thing);
  EXPECT_THAT(text, testing::StartsWith("Everything: flag=false,tiny=0,"));
  // Unlike in JSON, an enumeration shows its name, and each field ends with a comma, so an empty
  // name reads "name=,".
  EXPECT_THAT(
      text, testing::HasSubstr("mood=Angry,part={ Part: id=5,name=, },numbers=[1, 2],parts=[{ Part: id=1,name=x, }],"));
}
