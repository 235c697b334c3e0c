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
export { getReach, isInside } from './reach';
