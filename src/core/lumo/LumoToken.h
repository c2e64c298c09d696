#pragma once

#include <array>
#include <cstdint>

// The classes of the characters that the language is made of.
namespace LumoChar {

enum Class : std::uint8_t {
  Number = 1,
  NameHead = 2,
  NameBody = 4,
  Separator = 8,
  Variable = 16,
  Operator1 = 64,
  Operator2 = 128,
};

// The class bits of each character of 7-bit ASCII.
inline constexpr std::array<std::uint8_t, 128> attrs = [] {
  std::array<std::uint8_t, 128> table{};
  const auto add = [&](const char* characters, int classes) {
    for (const char* c = characters; *c != 0; ++c) table[static_cast<std::uint8_t>(*c)] |= classes;
  };
  add("0123456789", Number | NameBody);
  add(".", Number);
  add("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz_", NameHead | NameBody);
  add("\"'(),:;[]{}", Separator);
  add("fnv", Variable);
  add("!%&*+-/<=>^|~", Operator1);
  add("&<=>|", Operator2);
  return table;
}();

constexpr bool Is(std::uint8_t character, int classes) {
  return (attrs[character] & classes) != 0;
}

} // namespace LumoChar

// A token is one number: its kind, and in the lower bits what it says. A separator, a variable and a statement carry
// their (first) character. An operator carries its two characters, its priority and whether it may stand before its
// only operand.
namespace LumoToken {

inline constexpr int TYPE_MASK = 15 << 24;
inline constexpr int PRIORITY_MASK = 15;

enum Kind : int {
  None = 0,
  Number = 1 << 24,
  String = 2 << 24,
  Operator = 3 << 24,
  Variable = 4 << 24,
  Function = 5 << 24,
  Method = 6 << 24,
  Keyword = 7 << 24,
  Statement = 8 << 24,
  Separator = 9 << 24,
  Error = 15 << 24,
};

inline constexpr int MONOMIAL = Operator | 16;

constexpr int KindOf(int token) {
  return token & TYPE_MASK;
}
constexpr int PriorityOf(int token) {
  return token & PRIORITY_MASK;
}
constexpr bool IsOperator(int token) {
  return KindOf(token) == Operator;
}
constexpr bool IsMonomial(int token) {
  return (token & MONOMIAL) == MONOMIAL && IsOperator(token);
}

constexpr int Binary(char first, char second, int priority) {
  return Operator | second << 16 | first << 8 | priority;
}
constexpr int Monomial(char character, int priority) {
  return MONOMIAL | Binary(character, 0, priority);
}

inline constexpr int E = Binary('=', 0, 1);
inline constexpr int AddE = Binary('+', '=', 1);
inline constexpr int SubE = Binary('-', '=', 1);
inline constexpr int OO = Binary('|', '|', 3);
inline constexpr int AA = Binary('&', '&', 4);
inline constexpr int Or = Binary('|', 0, 5);
inline constexpr int Xor = Binary('^', 0, 6);
inline constexpr int And = Binary('&', 0, 7);
inline constexpr int EE = Binary('=', '=', 8);
inline constexpr int NE = Binary('!', '=', 8);
inline constexpr int R = Binary('<', 0, 9);
inline constexpr int L = Binary('>', 0, 9);
inline constexpr int RE = Binary('<', '=', 9);
inline constexpr int LE = Binary('>', '=', 9);
inline constexpr int BSL = Binary('<', '<', 10);
inline constexpr int BSR = Binary('>', '>', 10);
inline constexpr int Add = Monomial('+', 11);
inline constexpr int Sub = Monomial('-', 11);
inline constexpr int Mul = Binary('*', 0, 12);
inline constexpr int Div = Binary('/', 0, 12);
inline constexpr int Mod = Binary('%', 0, 12);
inline constexpr int N = Monomial('!', 13);
inline constexpr int Not = Monomial('~', 13);

inline constexpr int If = Statement | 'i';
inline constexpr int Else = Statement | 'e';
inline constexpr int Return = Statement | 'r';

inline constexpr int OpenGroup = Separator | '(';
inline constexpr int OpenBlock = Separator | '{';

} // namespace LumoToken
