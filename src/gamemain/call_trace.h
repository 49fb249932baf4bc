// Where the last exception was thrown: a line for each call, the innermost first.
#pragma once
#include <string>

std::string callTraceOfLastThrow();
