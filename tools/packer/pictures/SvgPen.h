/*
 * Collects the commands of one path in absolute coordinates; each call adds to it and returns the
 * pen, so calls can be chained. Path wraps what there is in a tag.
 */
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "PictureSheet.h"

// Writes a path of an SVG. Attributes are in single quotes here.
class SvgPen {
 public:
  SvgPen& Move(double x, double y) { return Put('M', {x, y}); }
  SvgPen& Line(double x, double y) { return Put('L', {x, y}); }
  SvgPen& Bend(double middleX, double middleY, double x, double y) { return Put('Q', {middleX, middleY, x, y}); }
  SvgPen& Curve(double startX, double startY, double endX, double endY, double x, double y) {
    return Put('C', {startX, startY, endX, endY, x, y});
  }
  SvgPen& Close() {
    path_ += 'Z';
    return *this;
  }

  // Leaves the path as it is: one pen can give a clip, a fill and a shadow.
  std::string Path(std::string_view attributes = "") const {
    return "<path d='" + path_ + "' " + std::string(attributes) + "/>";
  }

 private:
  SvgPen& Put(char command, std::initializer_list<double> numbers) {
    path_ += command;
    // The space keeps a number apart from the next one.
    for (double number : numbers) path_ += SvgNumber(number) + " ";
    return *this;
  }

  std::string path_;
};
