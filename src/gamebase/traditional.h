// Chinese in the traditional script.
#pragma once
#include <string>

// Word by word, as it is written in Taiwan. Without OpenCC's dictionaries the text stays as it is.
std::string toTraditional(const std::string& simplified);
