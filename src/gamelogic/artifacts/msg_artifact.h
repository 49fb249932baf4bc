// Artifacts and their fates.
#pragma once

// These only send; the outcome arrives later as Event_Artifact_Data_Ack.
void GS_Artifact_Data_Req();
void GS_Artifact_LevelUpgrade_Req(int artifactId);
void GS_Artifact_StarUpgrade_Req(int artifactId, int count);
void GS_Artifact_FateActive_Req(int fateId);
void GS_Artifact_FateUpgrade_Req(int fateId);
