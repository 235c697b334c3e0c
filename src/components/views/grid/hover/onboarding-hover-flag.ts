import { ONBOARDING_HOVER_MAX_SHOW_INT, ONBOARDING_HOVER_UNLIMITED } from '@/config/constants';
import { getMailFlags } from '@/config/helper-flags';

interface HoverFlag {
  getCanShowHover: () => boolean;
}

/** Decided once for a flag, so that the hint does not vanish under the pointer when a show is counted. */
const answers = new WeakMap<object, boolean>();

export async function loadOnboardingHoverFlag(): Promise<HoverFlag | null> {
  const flag = (await getMailFlags()).get('calendar-onboarding-hover');
  if (!flag) return null;
  return {
    getCanShowHover() {
      const canShow =
        answers.get(flag) ??
        (ONBOARDING_HOVER_UNLIMITED || flag.getCount('show') < ONBOARDING_HOVER_MAX_SHOW_INT);
      answers.set(flag, canShow);
      return canShow;
    },
  };
}
