#pragma once

// ENGINE_FOR_EACH(macro, a, b, ...) gives macro(a) macro(b) ...; up to some 1,000 arguments.
// The first eight go straight through. Only longer lists pay for the scans that a macro needs to call itself.

#define ENGINE_FOR_EACH(macro, ...) __VA_OPT__(ENGINE_EACH1(macro, __VA_ARGS__))
#define ENGINE_EACH1(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH2(macro, __VA_ARGS__))
#define ENGINE_EACH2(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH3(macro, __VA_ARGS__))
#define ENGINE_EACH3(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH4(macro, __VA_ARGS__))
#define ENGINE_EACH4(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH5(macro, __VA_ARGS__))
#define ENGINE_EACH5(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH6(macro, __VA_ARGS__))
#define ENGINE_EACH6(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH7(macro, __VA_ARGS__))
#define ENGINE_EACH7(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH8(macro, __VA_ARGS__))
#define ENGINE_EACH8(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EXPAND(ENGINE_EACH(macro, __VA_ARGS__)))

#define ENGINE_EACH(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH_AGAIN ENGINE_PARENTHESES(macro, __VA_ARGS__))
#define ENGINE_EACH_AGAIN() ENGINE_EACH
#define ENGINE_PARENTHESES ()
#define ENGINE_EXPAND(...) ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(__VA_ARGS__))))
#define ENGINE_EXPAND4(...) ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__))))
#define ENGINE_EXPAND3(...) ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND2(...) ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__))))
#define ENGINE_EXPAND1(...) __VA_ARGS__
