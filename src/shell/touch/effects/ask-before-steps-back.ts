import { getMember } from '@/foundation/guards';
import { guardSteps, hasUnsaved, locationService, pageChanges } from '@/navigation';

/** An entry of somebody else has no number. */
const readIndex = () => Number(getMember(window.history.state, 'idx'));

/** The browser's own "back" leaves a page with unsaved text as all other ways do: once the user agrees. */
export function askBeforeStepsBack(steer: (go: () => void) => void): void {
  let shownIndex = readIndex();
  pageChanges.subscribe(() => {
    shownIndex = readIndex();
  });
  guardSteps(() => {
    const steps = readIndex() - shownIndex;
    const isHeld = steps < 0 && hasUnsaved();
    if (isHeld) {
      window.history.go(-steps);
      steer(() => locationService.history.go(steps));
    }
    return isHeld;
  });
}
