/*
 * Checks the list on its growth, on its tolerance of indexes outside its range, on changes in
 * place, searching, sorting and walking. Most tests compare the public datas with an expected
 * sequence after a chain of calls, so a step in the middle relies on what the steps before it left
 * behind. Comparers and the helpers of KavikListEx are tested along with it, as they work on the
 * same lists.
 */
#include <limits>
#include <memory>
#include <string>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/collections/Comparers.h"
#include "core/collections/KavikListEx.h"
#include "core/collections/List.h"

namespace Kavik::Collections {

using testing::ElementsAre;
using testing::IsEmpty;

List<std::string> Letters(std::vector<std::string> letters = {"a", "b", "c", "d"}) {
  return List<std::string>(std::move(letters));
}

TEST(List, GrowsByDoublingForSinglesAndExactlyForMany) {
  List<int> list;
  std::vector<int> capacities;
  for (int i = 0; i < 9; i++) {
    // Noted before the Add, so the first entry is the 0 of a list that has never stored anything.
    // The ninth element finds 8 places taken and doubles them to 16, which shows only after the
    // loop.
    capacities.push_back(list.Capacity());
    list.Add(i);
  }
  EXPECT_THAT(capacities, ElementsAre(0, 4, 4, 4, 4, 8, 8, 8, 8));
  EXPECT_EQ(list.Capacity(), 16);

  List<int> many;
  // Several at once get just the room they need: 3, then 3 + 4 = 7. The single Add that follows
  // finds the list full and doubles 7 to 14.
  many.Add(5, 3);
  EXPECT_EQ(many.Capacity(), 3);
  many.AddArray(std::vector{1, 2, 3, 4});
  EXPECT_EQ(many.Capacity(), 7);
  many.Add(9);
  EXPECT_EQ(many.Capacity(), 14);
  EXPECT_THAT(many.datas, ElementsAre(5, 5, 5, 1, 2, 3, 4, 9));
}

TEST(List, CapacityShrinksOnlyToNothing) {
  List<int> list(8);
  list.Add(1, 2);
  // Neither 1, which is less than the count of 2, nor 5, which would have sufficed, changes the
  // capacity of 8. Only 0 on an emptied list gives the storage back.
  list.SetCapacity(1);
  list.SetCapacity(5);
  EXPECT_EQ(list.Capacity(), 8);
  list.Clear();
  EXPECT_EQ(list.Capacity(), 8);
  list.SetCapacity(0);
  EXPECT_EQ(list.Capacity(), 0);
}

TEST(List, TakesAnArrayOver) {
  std::vector<int> array = {1, 2, 3};
  const int* storage = array.data();
  List<int> list(std::move(array));
  // The same address proves that the array was moved in and not copied.
  EXPECT_EQ(list.datas.data(), storage);
  EXPECT_EQ(list.Count(), 3);
}

TEST(List, IgnoresWhatLiesOutside) {
  auto list = Letters({"a"});
  // 1 is left out because inserting there would be a valid append. The largest int would overflow
  // if a length were added to it before the check.
  for (int index : {-1, 2, std::numeric_limits<int>::max()}) {
    list.Insert(index, "x");
    list.RemoveAt(index);
    list.RemoveRange(index);
    EXPECT_EQ(list.PopAt(index), "");
    list.AddArray(std::vector<std::string>{"x", "y"}, index);
  }
  list.AddArray({}, 0);
  EXPECT_THAT(list.datas, ElementsAre("a"));
  EXPECT_EQ(list.PopBack(), "a");
  // The list is empty by now, and each of the four answers with a default string instead of
  // failing.
  EXPECT_EQ(list.PopBack() + list.PopFront() + list.Front() + list.Back(), "");
}

TEST(List, AddsAndRemovesInPlace) {
  auto list = Letters();
  list.Insert(4, "e");
  // Inserts a copy of an element of the same list. The reference points into the storage that the
  // insertion shifts or replaces, so the value must survive that.
  list.Insert(1, list.datas[0]);
  EXPECT_THAT(list.datas, ElementsAre("a", "a", "b", "c", "d", "e"));
  EXPECT_TRUE(list.Remove("a"));
  EXPECT_FALSE(list.Remove("x"));
  EXPECT_EQ(list.PopFront(), "a");
  list.RemoveRange(1, 2);
  EXPECT_THAT(list.datas, ElementsAre("b", "e"));
  // The list is its own source here: b, e becomes b, e, b, e, without reading what has just been
  // appended.
  list.AddArray(list.datas);
  // Starts at 1 in the source and asks for 10 elements, of which only y and z exist. The length is
  // cut to what is there.
  list.AddArray(std::vector<std::string>{"x", "y", "z"}, 1, 10);
  EXPECT_THAT(list.datas, ElementsAre("b", "e", "b", "e", "y", "z"));
  list.RemoveRange(1, 0);
  list.RemoveRange(1, std::numeric_limits<int>::max());
  EXPECT_THAT(list.datas, ElementsAre("b"));
  list.SetCount(3);
  EXPECT_THAT(list.datas, ElementsAre("b", "", ""));
  list.Fill("f");
  list.SetCount(2);
  EXPECT_THAT(list.datas, ElementsAre("f", "f"));
  list.SetCount(-3);
  EXPECT_THAT(list.datas, IsEmpty());
}

TEST(List, FindsByItsEquality) {
  const auto letters = Letters({"a", "b", "a"});
  EXPECT_EQ(letters.IndexOf("a"), 0);
  EXPECT_EQ(letters.IndexOf("a", 1), 2);
  // Looks at one element from index 1 on, which is b, so the a at index 2 isn't found.
  EXPECT_EQ(letters.IndexOf("a", 1, 1), -1);
  EXPECT_EQ(letters.IndexOf("x", -5, 100), -1);
  // The 4 is a capacity and not a count: there are no four zeros to be found.
  EXPECT_EQ(List<int>(4).IndexOf(0), -1);

  struct SameTens {
    bool operator()(int a, int b) const { return a / 10 == b / 10; }
  };
  // 39 / 10 and 34 / 10 are both 3, so the second element counts as equal.
  EXPECT_EQ((EqualsList<int, SameTens>(std::vector{12, 34, 56}).IndexOf(39)), 1);
}

TEST(List, MayChangeWhileItIsWalked) {
  auto list = Letters();
  std::string seen;
  for (const std::string& letter : list) {
    seen += letter;
    // The walk goes on by index: removing b moves c to the place just visited, so c is skipped and
    // d comes next.
    if (letter == "b") list.Remove("b");
    // The list grows to 23 here and is cut to a, c, d, e right after, which leaves one e to visit.
    // The storage may move meanwhile, so letter isn't looked at again in this round.
    if (letter == "d") list.Add("e", 20);
    if (list.Count() > 20) list.SetCount(4);
  }
  EXPECT_EQ(seen, "abde");
}

TEST(List, SortsByComparers) {
  List<int> numbers(std::vector{3, 1, 2});
  numbers.Sort(Comparers::intReverse);
  EXPECT_THAT(numbers.datas, ElementsAre(3, 2, 1));
  numbers.Sort();
  EXPECT_THAT(numbers.datas, ElementsAre(1, 2, 3));
  // Only the sign of a comparer counts. The difference of these two, -255, doesn't fit into a
  // signed byte, and that of the next two would be -1 as an int, the wrong sign.
  EXPECT_LT(Comparers::sbyteForward(-128, 127), 0);
  EXPECT_GT(Comparers::uintForward(0xFFFFFFFF, 0), 0);
  EXPECT_LT(Comparers::floatForward(std::numeric_limits<float>::quiet_NaN(), -1), 0);

  auto letters = Letters({"b", "C", "a"});
  letters.Sort(Comparers::stringReverse);
  // The capital stands where its small letter would. By character codes C would come last in the
  // reverse order.
  EXPECT_THAT(letters.datas, ElementsAre("C", "b", "a"));

  List<std::unique_ptr<int>> owned;
  for (int i : {2, 1}) owned.Add(std::make_unique<int>(i));
  KavikListEx::Sort(owned, [](const auto& a, const auto& b) { return *a - *b; });
  EXPECT_EQ(*owned.PopFront(), 1);
}

TEST(KavikListEx, AnswersQuestions) {
  const List<int> list(std::vector{1, 2, 3, 4}), none;
  const auto isAbove = [](int element, int limit) { return element > limit; };
  EXPECT_TRUE(KavikListEx::All(list, isAbove, 0));
  EXPECT_FALSE(KavikListEx::All(list, isAbove, 1));
  EXPECT_TRUE(KavikListEx::Any(list, isAbove, 3));
  // Nothing in an empty list contradicts the condition, so All is true and Any is false.
  EXPECT_TRUE(KavikListEx::All(none, isAbove, 0));
  EXPECT_FALSE(KavikListEx::Any(none, isAbove, 0));
  EXPECT_EQ(KavikListEx::Find(list, isAbove, 1), 2);
  EXPECT_EQ(KavikListEx::FindLast(list, isAbove, 1), 4);
  // No element is above 4, and the default of the type comes back, which can't be told from a 0
  // that was found.
  EXPECT_EQ(KavikListEx::Find(list, isAbove, 4), 0);
  EXPECT_EQ(KavikListEx::Count(list, isAbove, 2), 2);
  EXPECT_TRUE(KavikListEx::Contains(list, 3));
  EXPECT_FALSE(KavikListEx::Contains(list, 4, isAbove));
  EXPECT_EQ(KavikListEx::Sum(list, [](int element) { return element * (1 << 30); }), -2147483647 - 1);
  // The sum has the type that the function returns. Halves added up as int would lose their
  // fractions.
  EXPECT_EQ(KavikListEx::Sum(list, [](int element) { return element * 0.5; }), 5.0);

  List<int> reversed = list;
  ListExtension::Reverse(reversed);
  EXPECT_THAT(reversed.datas, ElementsAre(4, 3, 2, 1));
}

} // namespace Kavik::Collections
