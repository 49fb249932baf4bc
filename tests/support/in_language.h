// The language in use for the length of a test.
#pragma once
#include "gamebase/language.h"

class InLanguage {
 public:
  explicit InLanguage(ELanguageType language) { setLanguageConfig(language); }
  ~InLanguage() { setLanguageConfig(before_); }
  InLanguage(const InLanguage&) = delete;

 private:
  const ELanguageType before_ = g_eLanguage;
};
