#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

// Marks in the lines of stories, "<e=3:Smile>": what stands between < and > begins with one of these words. Without
// words all marks are taken out.
std::string WithoutMarks(std::string_view text, std::initializer_list<std::string_view> words = {});
