import { getCurrentUserEmail, getOrigin } from '@/client/user';
import { ACCOUNT_URL, AUTH_URL } from '@/config/constants';
import { withTimeout } from '@/foundation/async';
import { matchesShape } from '@/foundation/guards';
import { locationService } from '@/navigation';

/** The calendar waits for the answer, but not for a server that gives none. */
const answerTimeoutMs = 5000;

const mustSwitchOn = {
  body: {
    twostep_preserve: (value: unknown) => value === true,
    twostep: (value: unknown) => value === false,
  },
};

/** Some accounts have to switch on the second step of their sign-in: these people are sent there. */
export async function checkTwoSteps(): Promise<void> {
  const email = encodeURIComponent(getCurrentUserEmail());
  try {
    const answer: unknown = await withTimeout(async () => {
      const response = await fetch(`${getOrigin(AUTH_URL)}/api/v1/twostep/info?login=${email}`);
      return response.json();
    }, answerTimeoutMs);
    if (!matchesShape(answer, mustSwitchOn)) return;
    const returnUrl = encodeURIComponent(locationService.href);
    locationService.href = `${getOrigin(ACCOUNT_URL)}/user/2-step-auth/enable?returnUrl=${returnUrl}`;
  } catch {
    // The question must keep nobody from their calendar.
  }
}
