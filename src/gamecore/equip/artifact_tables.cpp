/*
 * Defines the artifact tables with their paths; the star table alone names its key here, since it
 * is looked up by star.
 */
#include "gamecore/equip/artifact_tables.h"

Table<ArtifactRow> mxArtifactTable{"config/artifact/qn_artifactCsv"};
ArtifactFates mxArtifactFateTable{"config/artifact/qn_artifactFateCsv"};
Table<ArtifactQualityRow> mxArtifactQualityTable{"config/artifact/qn_artifactQualityCsv"};
ArtifactStars mxArtifactStarTable{"config/artifact/qn_artifactStarCsv", by<&ArtifactStarRow::star>};
ArtifactLevels mxArtifactUpgradeTable{"config/artifact/qn_artifactUpgradeCsv"};
