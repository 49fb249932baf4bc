// Figures and effects as version 3 of the artists' tool writes them: NAME.json, with its pictures told in NAME.atlas.
// They become the same as our own.
#pragma once
#include "engine/skeleton_atlas.h"
#include "engine/skeleton_data.h"

bool isExported(const Json& file);
// `mirrored`: to look the other way. What is wrong in the files is added to `faults`, for the log; nothing comes of a
// file that can't be read at all.
Ref<SkeletonData> readExport(const Json& file, const ByText<Region>& regions, bool mirrored,
                             std::vector<std::string>& faults);
