// Figures and effects as the artists' tool writes them, versions 3.6 to 3.8: NAME.json, with its pictures told in
// NAME.atlas. They become the same as our own.
#pragma once
#include "engine/skeleton_atlas.h"
#include "engine/skeleton_data.h"

bool isExported(const Json& file);
// Nothing when there is nothing in it that could be shown or moved. `mirrored`: to look the other way.
Ref<SkeletonData> readExport(const Json& file, const ByText<Region>& regions, bool mirrored);
