/*
 * Lends skeletons from a shared pool and plays their sequences inside a node that holds one at a
 * time. A figure is free again once it has no parent and only the pool refers to it, so nobody
 * hands it back explicitly. Whoever keeps a Ref keeps the figure out of reuse.
 */
#include "gamebase/ui_animation.h"

#include "engine/random.h"
#include "gamebase/figures.h"

namespace {
constexpr const char* kIdle = "idle";

struct Pooled {
  Ref<const SkeletonData> data;
  Ref<Skeleton> figure;
};
std::vector<Pooled> pool;

// Undoes what the last user may have changed. A property that neither this nor reset() restores
// would carry over to the next user.
void makeAsNew(Skeleton& figure) {
  figure.reset();
  figure.onEvent = nullptr;
  figure.position = {};
  figure.scale = {1, 1};
  figure.rotation = 0;
  figure.color = {};
  figure.opacity = 1;
  figure.visible = true;
  figure.gray = false;
  figure.stopActions();
  figure.pace = 1;
}
}  // namespace

Ref<Skeleton> createSpineAnimation(std::string_view path) {
  const auto data = figureData(path);
  if (!data) return nullptr;
  for (const auto& [known, figure] : pool) {
    // Somebody may keep a figure that stands nowhere just now.
    if (known != data || figure->parent() || figure->refCount() > 1) continue;
    makeAsNew(*figure);
    return figure;
  }
  // The pool keeps one reference and the caller gets another; entries stay until the pool is
  // cleared.
  return pool.emplace_back(data, make<Skeleton>(data)).figure;
}

void clearSpinePoolAnimation() { pool.clear(); }

mxUIAnimation::mxUIAnimation(std::string_view path, std::string_view loop) {
  refreshBone(path);
  if (!loop.empty()) setAnimation(loop, true);
}

bool mxUIAnimation::refreshBone(std::string_view path) {
  if (path == path_) return false;
  // Must come before path_ is set, since free() empties it. The new path is kept even if no
  // drawing is found, so asking for it again returns false without another search.
  free();
  path_ = path;
  skeleton_ = createSpineAnimation(path);
  if (skeleton_) addChild(skeleton_);
  curSequenceName_.clear();
  return true;
}

void mxUIAnimation::free() {
  if (skeleton_) skeleton_->remove();
  skeleton_ = nullptr;
  path_.clear();
}

mxUIAnimation::Played mxUIAnimation::playAnimationOnce(std::string_view first, std::string_view then) {
  if (first.empty() || then.empty()) {
    echo("------warning: sequenceName is nil");
    return {};
  }
  if (!skeleton_) return {};
  // Keeps the name asked for, even when "idle" stands in or the loop has taken over.
  curSequenceName_ = first;
  skeleton_->clearTracks();
  const Entry played = skeleton_->setAnimation(first, false);
  if (!played) {
    echo("setAnimation failed: " + std::string(first));
    skeleton_->setAnimation(kIdle, false);
  }
  // Stays null when the sequence is missing, although "idle" is queued instead; callers must check
  // it.
  Entry queued = skeleton_->addAnimation(then, true);
  if (!queued) {
    echo("addAnimation failed: " + std::string(then));
    skeleton_->addAnimation(kIdle, true);
  }
  return {queued, played ? played->endTime() : 0};
}

mxUIAnimation::Entry mxUIAnimation::setAnimation(std::string_view name, bool loop) {
  if (name.empty()) echo("------warning: sequenceName is nil");
  if (name.empty() || !skeleton_) return nullptr;
  curSequenceName_ = name;
  skeleton_->clearTracks();
  // Unlike playAnimationOnce, no "idle" stands in here: the old tracks are already cleared.
  return skeleton_->setAnimation(name, loop);
}

mxUIAnimation::Entry mxUIAnimation::setAnimation(std::string_view name, bool loop, float speed) {
  // The speed belongs to the figure, not to this sequence, and holds for later ones too.
  setTimeScale(speed);
  return setAnimation(name, loop);
}

void mxUIAnimation::clearTracks() {
  if (skeleton_) skeleton_->clearTracks();
}

void mxUIAnimation::setTimeScale(float speed) {
  if (skeleton_) skeleton_->timeScale = speed;
}

bool mxUIAnimation::isComplete() const {
  const Skeleton::Entry* current = skeleton_ ? skeleton_->current() : nullptr;
  return current && current->complete;
}

float mxUIAnimation::getAnimDuration(std::string_view name) const {
  return skeleton_ ? skeleton_->data().duration(name) : 0;
}

void mxUIAnimation::setStartTime(float seconds) {
  // Moves on from the present position, so call it after setAnimation, which clears the tracks.
  if (skeleton_) skeleton_->update(seconds);
}

// Drawn in thousandths: 250 gives 0.25 seconds.
void mxUIAnimation::setRandomStartTime() { setStartTime(float(commonRandom().range(0, 1000)) / 1000); }
