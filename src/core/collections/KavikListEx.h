#pragma once

#include <algorithm>
#include <functional>
#include <type_traits>

#include "core/collections/List.h"

// Questions to a list, asked element by element in its order. What follows the function is passed on to it as its
// second argument, so that a plain function needs no captures.
namespace KavikListEx {

using Kavik::Collections::List;

template <class T, class E, class Predicate, class... Parameter>
bool Any(const List<T, E>& list, Predicate predicate, const Parameter&... p1) {
  for (const T& element : list) {
    if (predicate(element, p1...)) return true;
  }
  return false;
}

template <class T, class E, class Predicate, class... Parameter>
bool All(const List<T, E>& list, Predicate predicate, const Parameter&... p1) {
  return !Any(list, std::not_fn(predicate), p1...);
}

template <class T, class E>
bool Contains(const List<T, E>& list, const std::type_identity_t<T>& value) {
  return Any(list, std::equal_to<>(), value);
}

// By a comparer that is given the element and the value.
template <class T, class E, class Comparer>
bool Contains(const List<T, E>& list, const std::type_identity_t<T>& value, Comparer comparer) {
  return Any(list, comparer, value);
}

template <class T, class E, class Selector, class... Parameter>
int Count(const List<T, E>& list, Selector selector, const Parameter&... p1) {
  int count = 0;
  for (const T& element : list) count += selector(element, p1...) ? 1 : 0;
  return count;
}

// The first accepted element, or the default value.
template <class T, class E, class Predicate, class... Parameter>
T Find(const List<T, E>& list, Predicate predicate, const Parameter&... p1) {
  for (const T& element : list) {
    if (predicate(element, p1...)) return element;
  }
  return T();
}

template <class T, class E, class Predicate, class... Parameter>
T FindLast(const List<T, E>& list, Predicate predicate, const Parameter&... p1) {
  for (int i = list.Count() - 1; i >= 0; i--) {
    if (predicate(list.datas[i], p1...)) return list.datas[i];
  }
  return T();
}

template <class T, class E>
void Reverse(List<T, E>& list) {
  std::ranges::reverse(list.datas);
}

template <class T, class E, class Comparison>
void Sort(List<T, E>& list, Comparison comparison) {
  list.Sort(comparison);
}

// The sum in the type that the selector gives; whole numbers wrap around.
template <class T, class E, class Selector>
auto Sum(const List<T, E>& list, Selector selector) {
  std::decay_t<std::invoke_result_t<Selector, const T&>> sum = 0;
  for (const T& element : list) sum += selector(element);
  return sum;
}

} // namespace KavikListEx

namespace Kavik::Collections {
namespace ListExtension = ::KavikListEx;
}
