// The shapes of an exported figure's pictures: where their points are, and which bones hold them.
#pragma once
#include "engine/json.h"
#include "engine/skeleton_atlas.h"
#include "engine/skeleton_data.h"

Ref<MeshShape> readRegion(const Json& file, const Region& region, int bone);
// Nothing when the numbers don't fit each other.
Ref<MeshShape> readShape(const Json& mesh, int bone, size_t bones);
// Of what shows only a part of others.
Ref<MeshShape> readOutline(const Json& file, int bone);
// From places in the whole picture to those in its region.
Affine cutOf(const Region& region);
