export { type Change, endChanges, findSubject, standAside, submitChange, tellLateRefusal } from './changes';
export { getReach, isInside } from './reach';
