import { NavigationService } from '@/navigation';
import { fetchQuestions } from '../modals/fetch-questions';
import { askBeforeStepsBack } from './ask-before-steps-back';
import { ignoreStrayTaps } from './ignore-stray-taps';
import { keepFocus } from './keep-focus';

export function startLateEffects(steer: (go: () => void) => void): void {
  keepFocus();
  ignoreStrayTaps();
  askBeforeStepsBack(steer);
  fetchQuestions();
  NavigationService.get().steer = steer;
}
