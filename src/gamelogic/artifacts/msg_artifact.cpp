/*
 * Sends the requests about artifacts and fates and says what happens to their answers. All six
 * answers pass through the same steps, so windows need to listen for just one event, whichever
 * request was made.
 */
#include "gamelogic/artifacts/msg_artifact.h"

#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"

void GS_Artifact_Data_Req() { send("GS_Artifact_Data_Req"); }
void GS_Artifact_LevelUpgrade_Req(int artifactId) { send("GS_Artifact_LevelUpgrade_Req", {{"Id", artifactId}}); }
void GS_Artifact_StarUpgrade_Req(int artifactId, int count) {
  send("GS_Artifact_StarUpgrade_Req", {{"Id", artifactId}, {"Count", count}});
}
void GS_Artifact_FateActive_Req(int fateId) { send("GS_Artifact_FateActive_Req", {{"FateId", fateId}}); }
void GS_Artifact_FateUpgrade_Req(int fateId) { send("GS_Artifact_FateUpgrade_Req", {{"FateId", fateId}}); }

namespace {
// The order matters: the data is stored before the event is posted, so that windows woken by it
// read the new state.
Steps artifactSteps() { return {change, store("ArtifactInfo"), post(Event_Artifact_Data_Ack)}; }
}  // namespace

// A const at namespace scope is private to its source file unless declared extern.
extern const Answers artifactAnswers{
    {"GS_Artifact_Data_Ack", artifactSteps()},         {"GS_Bag_ArtifactActive_Ack", artifactSteps()},
    {"GS_Artifact_LevelUpgrade_Ack", artifactSteps()}, {"GS_Artifact_StarUpgrade_Ack", artifactSteps()},
    {"GS_Artifact_FateActive_Ack", artifactSteps()},   {"GS_Artifact_FateUpgrade_Ack", artifactSteps()},
};
