import { askBeforeStepsBack } from './ask-before-steps-back';
import { ignoreSecondTaps } from './ignore-second-taps';
import { keepFocus } from './keep-focus';

export function startLateEffects(steer: (go: () => void) => void): void {
  keepFocus();
  ignoreSecondTaps();
  askBeforeStepsBack(steer);
}
