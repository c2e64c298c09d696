/*
 * Plays the host for scripts under test: it stores variables by index, offers a few functions and
 * methods, and writes what happens into a record that a test can compare. A call arrives as a
 * range of the script holding its name, which is compared through the interpreter, and arguments
 * are fetched from there one at a time. Returning false says that the call wasn't handled.
 */
#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "core/lumo/Lumo.h"

// A host with something of everything that a script can use. It keeps a record of what happened.
class LumoPlayground : public ILumoExtension {
 public:
  // An index that was never set reads as the default of its type. Reading it also creates the
  // entry, so the size of a map doesn't tell how many were written.
  std::map<int, bool> flags;
  std::map<int, Fp> numbers;
  std::map<int, LumoValue> values;
  std::vector<std::string> record;

  void OnLumoInitialize(Lumo&) override { record.push_back("initialized"); }
  void OnLumoFinished(Lumo&) override { record.push_back("finished"); }
  bool OnLumoError(Lumo&, int errorCode, LumoValue&) override {
    record.push_back("error " + std::to_string(errorCode));
    return false;
  }

  void SetLumoFlagVariable(Lumo&, int index, bool value) override { flags[index] = value; }
  bool GetLumoFlagVariable(Lumo&, int index) override { return flags[index]; }
  void SetLumoNumberVariable(Lumo&, int index, Fp value) override { numbers[index] = value; }
  Fp GetLumoNumberVariable(Lumo&, int index) override { return numbers[index]; }
  void SetLumoValueVariable(Lumo&, int index, const LumoValue& value) override { values[index] = value; }
  void GetLumoValueVariable(Lumo&, int index, LumoValue& value) override { value = values[index]; }

  bool DoLumoFunction(Lumo& lumo, int nameStart, int nameEnd, LumoValue& result) override {
    const auto is = [&](std::string_view name) { return lumo.IsEqual(nameStart, nameEnd, name); };
    // These three are decided before the loop below fetches arguments, so whatever is written in
    // their brackets stays unread.
    if (is("Nothing")) return true; // reads no argument and gives no value
    if (is("Wait")) {
      record.push_back("Wait");
      lumo.Break(Lumo::AfterThisCall);
      return true;
    }
    if (is("Fail")) {
      lumo.Error(-1);
      return true;
    }

    std::vector<LumoValue> arguments;
    // Fetches until there is no further argument. Each one can be taken only once, so they are
    // collected before the name decides how to use them.
    for (LumoValue argument; lumo.GetArgument(argument);) arguments.push_back(argument);
    // An argument that is missing counts as zero, so Vector can be called with fewer than three.
    const auto number = [&](std::size_t i) { return i < arguments.size() ? arguments[i].GetNumber(lumo) : Fp::Zero; };
    if (is("Count")) {
      result = LumoValue(Fp::FromInt(arguments.size()));
    } else if (is("Vector")) {
      result = LumoValue(number(0), number(1), number(2));
    } else if (is("Text") && !arguments.empty()) {
      // Without an argument there is nothing to convert, and the call falls through to the end and
      // counts as unknown.
      result = LumoValue(arguments[0].GetStringObject(lumo));
    } else if (is("Log")) {
      for (const LumoValue& argument : arguments) record.push_back(argument.GetStringObject(lumo));
    } else {
      return false;
    }
    return true;
  }

  bool DoLumoMethod(Lumo& lumo, int nameStart, int nameEnd, LumoValue& target, LumoValue& result) override {
    if (lumo.IsEqual(nameStart, nameEnd, "Plus")) {
      LumoValue argument;
      lumo.GetArgument(argument);
      result = LumoValue(target.GetNumber(lumo) + argument.GetNumber(lumo));
      return true;
    }
    // Reports the error and still returns false, unlike the function Fail, which returns true
    // after the same error.
    if (lumo.IsEqual(nameStart, nameEnd, "Fail")) lumo.Error(-1);
    return false;
  }
};
