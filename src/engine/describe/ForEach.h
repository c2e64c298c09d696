#pragma once

// ENGINE_FOR_EACH(macro, a, b, ...) gives macro(a) macro(b) ...; up to some 350 arguments.
// A macro can call itself only when its text is scanned again, which is slow: sixteen arguments are done in each scan.

#define ENGINE_PARENTHESES ()
#define ENGINE_EXPAND(...) ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND2(...) ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__))))
#define ENGINE_EXPAND1(...) __VA_ARGS__

#define ENGINE_FOR_EACH(macro, ...) __VA_OPT__(ENGINE_EXPAND(ENGINE_EACH1(macro, __VA_ARGS__)))
#define ENGINE_EACH1(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH2(macro, __VA_ARGS__))
#define ENGINE_EACH2(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH3(macro, __VA_ARGS__))
#define ENGINE_EACH3(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH4(macro, __VA_ARGS__))
#define ENGINE_EACH4(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH5(macro, __VA_ARGS__))
#define ENGINE_EACH5(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH6(macro, __VA_ARGS__))
#define ENGINE_EACH6(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH7(macro, __VA_ARGS__))
#define ENGINE_EACH7(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH8(macro, __VA_ARGS__))
#define ENGINE_EACH8(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH9(macro, __VA_ARGS__))
#define ENGINE_EACH9(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH10(macro, __VA_ARGS__))
#define ENGINE_EACH10(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH11(macro, __VA_ARGS__))
#define ENGINE_EACH11(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH12(macro, __VA_ARGS__))
#define ENGINE_EACH12(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH13(macro, __VA_ARGS__))
#define ENGINE_EACH13(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH14(macro, __VA_ARGS__))
#define ENGINE_EACH14(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH15(macro, __VA_ARGS__))
#define ENGINE_EACH15(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH16(macro, __VA_ARGS__))
#define ENGINE_EACH16(macro, a, ...) macro(a) __VA_OPT__(ENGINE_EACH_AGAIN ENGINE_PARENTHESES(macro, __VA_ARGS__))
#define ENGINE_EACH_AGAIN() ENGINE_EACH1
