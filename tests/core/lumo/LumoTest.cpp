#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "LumoPlayground.h"
#include "core/lumo/Lumo.h"
namespace {

using testing::ElementsAre;
using Type = LumoValue::Type;

// Runs the script once and tells what it gave.
std::string Evaluate(Lumo& lumo) {
  const LumoValue value = lumo.Interpret();
  switch (value.type()) {
    case Type::None:
      return "none";
    case Type::Error:
      return "error " + std::to_string(value.end());
    case Type::Vector3:
      return value.x.ToString() + " " + value.y.ToString() + " " + value.z.ToString();
    case Type::StringSegment:
    case Type::StringObject:
      return "'" + value.GetStringObject(lumo) + "'";
    case Type::ValueVariable:
      return "variable";
    default:
      return value.GetNumber(lumo).ToString();
  }
}

std::string Evaluate(std::string_view script) {
  LumoPlayground host;
  Lumo lumo(&host);
  lumo.Initialize(script);
  return Evaluate(lumo);
}

struct Script {
  std::string text;
  std::string result;
};

void ExpectResults(const std::vector<Script>& scripts) {
  for (const auto& [text, result] : scripts) EXPECT_EQ(Evaluate(text), result) << text.substr(0, 80);
}

TEST(Lumo, EvaluatesExpressions) {
  ExpectResults({
      {"1 + 2 * 3", "7"},
      {"2 * 3 + 4 * 5", "26"},
      {"1 - 2 - 3", "-4"},
      {"1 == 2 + 3 * 4 + 5", "0"},
      {"1 || 2 * 3 + 4", "5"}, // "||" is carried out as soon as its right side ends
      {"(1 + 2) * 3", "9"},
      {"1 + (2 * (3 + 4))", "15"},
      {"1.5.2", "1.5"},
      {".5 + .25", "0.75"},
      {"5 / 0", "0"},
      {"5 % 0", "0"},
      {"7 % 3", "1"},
      {"-7 % 3", "-1"},
      {"1 << 2", "4"},
      {"1.5 << 1", "3"},
      {"8 >> 1", "4"},
      {"6 & 3 | 8 ^ 1", "11"},
      {"2 <= 2 && 3 > 2", "1"},
      {"2 && 0", "0"},
      {"0 || 0.5", "1"},
      {"3 != 3", "0"},
      {"1 ! 2", "0"}, // only a prefix
      {"", "0"},
      {"  ", "none"},
      {"1 /* two */ + // three\n 4", "5"},
      {"1 /* open + 2", "1"},
  });
}

TEST(Lumo, AppliesPrefixOperatorsToTheirOperandFirst) {
  ExpectResults({
      {"-2 * 3", "-6"},
      {"-(1 + 2)", "-3"},
      {"2 - -3", "5"},
      {"!0", "0"},
      {"!5", "1"},
      {"!0.5", "0"},
      {"!(-1)", "1"},
      {"~0", "-0.00006103515625"},
      {"n[0] = 4; -n[0]", "-4"},
      {"n[0] = 4; -n[0] * 2", "-8"},
      {"n[0] = 4; -n[0] + 2", "-2"},
      {"n[0] = 4; 1 + -n[0] * 2", "-7"},
      {"n[0] = 4; - -n[0]", "4"},
      {"n[0] = 4; (-n[0])", "-4"},
      {"n[0] = 4; Count(-n[0], 1)", "2"},
      {"-Count(1, 2).Plus(3)", "-5"},
      {"-'12'", "-12"},
      {"-Count(1) 5", "5"},
  });
}

TEST(Lumo, JoinsStatements) {
  ExpectResults({
      {"1; 2", "2"},
      {"1, 2", "2"},
      {"1 2", "2"},
      {"1 + ;", "none"},
      {"n[0] = 1 n[1] = 2 n[0] + n[1]", "3"},
      {"n[0] = 1 + 2 * 3; n[1] = 5; n[0]", "7"}, // what follows is no part of the operand
      {"n[0] = 1 + 2 n[1] = 5 n[0] * 10 + n[1]", "35"},
      {"n[0] = n[1] = 5", "5"},
      {"n[0] = n[1] = 5; n[0]", "0"}, // groups from the left
      {"n[1 + 1] = 3; n[2] += 2; n[2] -= 1; n[2]", "4"},
      {"if (0) { 1 } else if (1) { 2 } else { 3 }", "2"},
      {"if (0) { 1 } else if (0) { 2 } else { 3 }", "3"},
      {"if (1) { 1 } else { Unknown() }", "1"},
      {"if (1) { 1 } else if (1) { 2 } else { 3 } 4", "4"},
      {"if (0) { 1 } 5", "5"},
      {"if (1) { if (0) { 1 } else { 2 } }", "2"},
      {"n[0] = 3 if (n[0] > 2) { n[0] = n[0] * 2 } n[0]", "6"},
      {"else { 1 } else { 2 } 3", "3"},
      {"return 4", "4"},
      {"return 4; 5", "5"},
      {"if (1) { return 4 } 5", "4"},
      {"{ 1 }", "1"},
  });
}

TEST(Lumo, TakesTextsVariablesAndCallsAsOperands) {
  ExpectResults({
      {"'12' + 1", "13"},
      {"\"-1.5\" * 2", "-3"},
      {"'abc' + 1", "1"},
      {"'it is \"so\"'", "'it is \"so\"'"},
      {"'' + 1", "1"},
      {"'" + std::string(63, '0') + "12' + 0", "1"}, // only 64 characters count
      {"Text('" + std::string(70, 'x') + "')", "'" + std::string(70, 'x') + "'"},
      {"f[3] = 0.5", "0"},
      {"f[3] = 0.51", "1"},
      {"v[1] = 'abc'; v[1]", "variable"},
      {"v[1] = '12'; v[1] + 1", "13"},
      {"v[0] = Vector(1, 2, 3); v[0] + 1", "1"}, // reads as the number 0
      {"v[0] = v[0]; v[0] + 0", Fp::MinValue.ToString()},
      {"Count()", "0"},
      {"Count( )", "1"},
      {"Count(1, )", "2"},
      {"Count(1,)", "1"},
      {"Count(1, (2, 3), n[4, 5])", "3"},
      {"Nothing(1, 'a', Count(2))", "none"},
      {"2 * Count(1, 1).Plus(3)", "10"},
      {"(2).Plus(1 + 1, 7)", "4"},
  });
}

TEST(Lumo, CalculatesWithVectors) {
  ExpectResults({
      {"Vector(1, 2, 3) + Vector(1, 1, 1)", "2 3 4"},
      {"Vector(1, 2, 3) + Vector(1, 1, 1) + Vector(1, 0, 1)", "3 3 5"},
      {"Vector(1, 2, 3) * 2", "2 4 6"},
      {"2 * Vector(1, 2, 3)", "0"},
      {"Vector(4, 5, 6) / Vector(2, 0, 3)", "2 0 2"},
      {"Vector(4, 5, 6) % Vector(3, 0, 4)", "1 5 2"},
      {"Vector(1, 2, 3) << 1", "2 4 6"},
      {"Vector(1, 2, 3) = 5", "5 5 5"},
      {"Vector(1, 2, 3) < 4", "1"},
      {"Vector(1, 2, 3) < 3", "0"},
      {"Vector(0, 0, 3) < Vector(2, 2, 0)", "0"}, // by length
      {"Vector(1, 2, 3) == Vector(1, 2, 3)", "1"},
      {"Vector(1, 2, 3) != Vector(1, 0, 0)", "0"}, // all three have to differ
      {"Vector(1, 2, 3) && Vector(1, 0, 0)", "0"},
      {"Vector(1, 2, 3) || 0", "1"},
      {"Vector(1, 2, 3) ! 2", "1 2 3"},
  });
}

TEST(Lumo, ReportsTheFirstError) {
  ExpectResults({
      {"'open", "error -1"},
      {"Count().x", "error -1"},
      {"1 + , 2", "error -1"},
      {"(1).Plus(2", "error -11"},
      {"foo", "error -2"},
      {"Count (1)", "error -2"},
      {"Count(1", "error -11"},
      {"Nothing(]", "error -12"},
      {"Nothing(#)", "error -12"}, // a character without meaning
      {"Count(1 # 2)", "error -12"},
      {"n[]", "error -21"},
      {"n[1)", "error -22"},
      {"-()", "error -31"},
      {"-(1]", "error -42"},
      {"- * 3", "error -90"},
      {"2 * ()", "error -41"},
      {"(1]", "error -42"},
      {"(1 + )", "error -43"},
      {"1 )", "error -43"},
      {"Unknown(1)", "error -51"},
      {".Plus(1)", "error -61"},
      {"(1).Unknown()", "error -62"},
      {"if 1 { 2 }", "error -71"},
      {"if () { 2 }", "error -72"},
      {"if (1] { 2 }", "error -73"},
      {"if (1) 2", "error -74"},
      {"if (1) { 2 )", "error -76"},
      {"if (0) { 2", "error -77"},
      {"if (0) { 2 } else { 3 ]", "error -79"},
      {"if (1) { 2 } else { 3", "error -80"},
      {"else { 1", "error -81"},
      {"else { 1 } else { 2", "error -82"},
      {"1 +", "error -90"},
      {"Fail()", "error -1003"},
      {"(1).Fail()", "error -1004"},
      {"foo; Unknown()", "error -2"},
      {"if (0) { '}' } 5", "error -1"}, // skipping doesn't look at texts
  });
}

TEST(Lumo, HoldsWithoutHost) {
  Lumo lumo;
  for (const Script& script : std::vector<Script>{
           {"1 + 2", "3"},
           {"n[0] = 5", "0"},
           {"v[0] + f[0]", "0"},
           {"Count()", "error -51"},
           {"(1).Plus(1)", "error -62"},
       }) {
    lumo.Initialize(script.text);
    EXPECT_EQ(Evaluate(lumo), script.result) << script.text;
  }
}

TEST(Lumo, TellsAHostWithoutVariablesThatAScriptNamesOne) {
  class : public ILumoExtension {
    bool DoLumoFunction(Lumo&, int, int, LumoValue&) override { return false; }
  } host;
  Lumo lumo(&host);
  lumo.Initialize("1 + n[0]");
  EXPECT_EQ(Evaluate(lumo), "error -1008");
}

TEST(Lumo, BoundsHostileScripts) {
  const auto repeat = [](std::string_view part, int count) {
    std::string text;
    while (count-- > 0) text += part;
    return text;
  };
  ExpectResults({
      {repeat("(", 60000), "error -102"},
      {repeat("-", 60000), "error -102"},
      {repeat("Count(", 10000), "error -102"},
      {repeat("if(1){", 10000), "error -102"},
      {repeat("1;", Lumo::MaxLength / 2), "none"},
      {repeat("1;", Lumo::MaxLength / 2 + 1), "error -101"},
      // The operand of each prefix ends at the long text, which is read again each time.
      {repeat("-", 100) + "n[0] '" + repeat("0", 60000) + "'", "error -103"},
      {repeat("n[0]=1+2*3;", 5000) + "n[0]", "7"},
  });
}

class LumoRun : public testing::Test {
 protected:
  LumoPlayground host;
  Lumo lumo{&host};
};

TEST_F(LumoRun, StopsAtACharacterWithoutMeaning) {
  lumo.Initialize("1 # 2");
  EXPECT_EQ(Evaluate(lumo), "1");
  EXPECT_FALSE(lumo.isEnded());
  EXPECT_THAT(host.record, ElementsAre("initialized"));
}

TEST_F(LumoRun, ReportsAnErrorOnceAndStartsAnewAfterReset) {
  lumo.Initialize("if (n[0]) { 5 } else { -(foo) }");
  EXPECT_EQ(Evaluate(lumo), "error -2");
  EXPECT_THAT(host.record, ElementsAre("initialized", "error -2"));
  host.numbers[0] = Fp::One;
  lumo.Reset();
  EXPECT_EQ(Evaluate(lumo), "5");
  EXPECT_TRUE(lumo.isEnded());
}

TEST_F(LumoRun, GoesOnAfterTheCallThatSuspendedIt) {
  for (const char* script : {
           "Log('a') Wait() Log('b')",
           "Log('a'); Wait(1, 2); Log('b');",
           "if (1) { Log('a') Wait() Log('b') } else { Log('c') }",
           "if (0) { Log('c') } else { Log('a'); Wait(); } Log('b')",
           "if (1) { if (1) { Log('a') Wait() } else { Log('c') } } else { Log('c') } Log('b')",
       }) {
    host.record.clear();
    lumo.Initialize(script);
    Evaluate(lumo);
    EXPECT_FALSE(lumo.isEnded()) << script;
    EXPECT_THAT(host.record, ElementsAre("initialized", "a", "Wait")) << script;
    host.record.clear();
    EXPECT_EQ(Evaluate(lumo), "none");
    EXPECT_TRUE(lumo.isEnded()) << script;
    EXPECT_THAT(host.record, ElementsAre("b", "finished")) << script;
  }
}

TEST_F(LumoRun, EndsAfterTheReturnThatSuspendedIt) {
  for (const char* script : {
           "if (1) { Log('a') return Wait() } Log('c')",
           "if (0) { Log('c') } else { Log('a'); return Wait() + 1; } Log('c')",
       }) {
    host.record.clear();
    lumo.Initialize(script);
    Evaluate(lumo);
    EXPECT_THAT(host.record, ElementsAre("initialized", "a", "Wait")) << script;
    host.record.clear();
    Evaluate(lumo);
    EXPECT_THAT(host.record, ElementsAre("finished")) << script;
  }
}

TEST_F(LumoRun, ReadsAStretchOfScrambledCode) {
  std::string code = "9 + 1 + 2 + 9";
  for (char& character : code) character ^= 0x55;
  EXPECT_EQ(lumo.Interpret(code, 4, 9, 0x55), Fp::FromInt(3));
  EXPECT_EQ(lumo.Interpret(code, 12, 999, 0x55), Fp::FromInt(9));
  EXPECT_EQ(lumo.Interpret("foo"), Fp::MinValue);
}

TEST_F(LumoRun, SurvivesAHostThatThrows) {
  class : public ILumoExtension {
    bool DoLumoFunction(Lumo&, int, int, LumoValue&) override { throw std::runtime_error("host"); }
  } thrower;
  lumo.extension = &thrower;
  for (int i = 0; i < 2 * Lumo::MaxDepth; ++i) EXPECT_THROW(lumo.Interpret("(((Throw())))"), std::runtime_error);
  EXPECT_EQ(lumo.context.errorCode, 0);
  EXPECT_EQ(lumo.Interpret("1 + 1"), Fp::FromInt(2));
}

} // namespace
