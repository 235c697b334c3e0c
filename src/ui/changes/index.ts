export { answerNews, endAnswerToast, noteAnswerToast } from './answer-toasts';
export {
  type Change,
  ChangeOver,
  endChanges,
  findSubject,
  giveUpFailed,
  standAside,
  submitChange,
  tellLateRefusal,
} from './changes';
export { endFailedDeletion, noteFailedDeletion } from './failed-deletions';
export { type ChangedTime, nameChange } from './name-change';
export { getReach, isInside } from './reach';
