// Checks for translators. Each reads the texts of the language in use and writes what it finds to the log.
#pragma once

void checkFormats();       // templates that want more numbers than they get
void checkUntranslated();  // texts that are still Chinese, or "#N/A"
void checkErrorWidths();
void checkVipWidths();
void checkButtonWidths();
