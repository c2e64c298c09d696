#pragma once

#include <string>
#include <string_view>

#include "core/text/Int4.h"

struct evp_md_ctx_st;

// Tells apart contents of any kind, part by part (SHA-256).
class Digest {
 public:
  Digest();
  ~Digest();
  Digest(const Digest&) = delete;
  Digest& operator=(const Digest&) = delete;

  void Add(std::string_view part);

  // The end: one of these, once.
  std::string Text();
  Int4 First(); // the first 128 bits

 private:
  std::string Finish();

  evp_md_ctx_st* context_;
};
