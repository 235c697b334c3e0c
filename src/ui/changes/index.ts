export { endChanges, findSubject, submitChange } from './changes';
export { getReach } from './reach';
