#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/math/Fp.h"
#include "core/text/AsciiString.h"

class Lumo;

// A value of a running script. A piece of text and a variable are only references, into the code and to the host, so
// they mean something to the interpreter that made them and nowhere else.
class LumoValue {
 public:
  enum class Type : std::uint8_t {
    None,
    Error,  // its code in z
    Number, // in x
    Vector3,
    StringSegment, // the code from x up to z
    StringObject,
    FlagVariable, // the host's variable with the index x; so are the next two
    NumberVariable,
    ValueVariable,
  };

  Fp x, y, z;

  LumoValue() = default;
  explicit LumoValue(Fp number) : x(number), type_(Type::Number) {}
  LumoValue(Fp x, Fp y, Fp z) : x(x), y(y), z(z), type_(Type::Vector3) {}
  LumoValue(int start, int end) : x(Fp::FromInt(start)), z(Fp::FromInt(end)), type_(Type::StringSegment) {}
  explicit LumoValue(std::string text)
      : text_(std::make_shared<const std::string>(std::move(text))), type_(Type::StringObject) {}
  LumoValue(Type type, int index) : x(Fp::FromInt(index)), type_(type) {}
  static LumoValue Error(int errorCode);

  Type type() const { return type_; }
  bool isNone() const { return type_ == Type::None; }
  bool isError() const { return type_ == Type::Error; }
  bool isValid() const { return type_ > Type::Error; }
  int start() const { return x.ToInt(); }
  int end() const { return z.ToInt(); }

  void Clear() { *this = LumoValue(); }

  // What doesn't read as a number gives 0, an error the smallest one.
  Fp GetNumber(Lumo& lumo) const;
  // The first 64 characters of a piece of text; other values give an empty text.
  void GetString(AsciiString& text, Lumo& lumo) const;
  // The value as text of any length.
  std::string GetStringObject(Lumo& lumo) const;
  // A value that is no vector gives its number three times.
  void GetVector3(Fp& x, Fp& y, Fp& z, Lumo& lumo) const;
  // 0 for a value that is no vector.
  Fp GetSqrLength(Lumo& lumo) const;

  // Assigns to the variable that this refers to, otherwise to the value itself.
  void SetNumber(Fp number, Lumo& lumo);
  // Stores the whole value in the host's ValueVariable; leaves other values alone.
  void SetValue(const LumoValue& value, Lumo& lumo) const;
  // Reads a flag or a number variable now, once.
  void SetPrimitive(Lumo& lumo);

 private:
  // The host's value of a ValueVariable; an error when that refers to a further one.
  LumoValue ReadVariable(Lumo& lumo) const;

  std::shared_ptr<const std::string> text_;
  Type type_ = Type::None;
};
