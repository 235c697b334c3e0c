export { answerParts, listNewParts, type ShownTimes } from './answer-parts';
export {
  findInParts,
  findMovedEvent,
  findMovedTime,
  findNextInParts,
  findNextTime,
  findOpenTime,
  findVersion,
} from './find-moved-event';
export { followAnswer } from './follow-answer';
export { isMoved } from './is-moved';
export {
  findReplannedTimes,
  isReplanned,
  isTimeMoved,
  isTimeReplanned,
  listTimeWords,
} from './is-replanned';
export { type KnownBefore, listParts, type Part } from './list-parts';
export { hasSameRule } from './part-finder';
export { listNewerWords, toWordsInput, WORDS } from './words';
