// The files of res/layout as plain elements: what they share is put in its place, so that whoever makes nodes of them
// need not know of it. res/layout/README.md tells what can be written.
#pragma once
#include <pugixml.hpp>
#include <string_view>

// Throws, with words for the player, when one of the files is broken: half a window may lead nowhere.
void checkLayouts();
// The root element. Read once and kept. Throws when there is no such layout.
pugi::xml_node layoutSource(std::string_view name);
// One of the text styles; nothing when there is none of that name.
pugi::xml_node textStyleSource(std::string_view name);
// A layout without a file, such as a test's.
void addLayoutSource(std::string_view name, std::string_view xml);
