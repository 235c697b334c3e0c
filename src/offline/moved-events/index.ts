export { answerParts, listNewParts, type ShownTimes } from './answer-parts';
export {
  findInParts,
  findMovedEvent,
  findMovedTime,
  findNextInParts,
  findNextTime,
  findOpenTime,
  findVersion,
  noteFormer,
} from './find-moved-event';
export { followAnswer } from './follow-answer';
export { isMoved } from './is-moved';
export { isNothingLeft } from './is-nothing-left';
export { findReplannedTimes, isReplanned } from './is-replanned';
export { bringsNoTimes, isForLaterTimes, keepTimes, leaveOutTimes, type SentRule } from './keep-times';
export { type KnownBefore, listParts, type Part, skipRefusal } from './list-parts';
export { hasSameRule } from './part-finder';
export { listNewerWords, WORDS } from './words';
