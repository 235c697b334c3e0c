/*
 * Supplies the catalogue's footer with its save and skip actions. A save reports the click, sends
 * the ticks through `savePublicCalendars`, and only after success completes the project task,
 * leaves the screen and ends the tutorial mode.
 */
import { useNavigate } from 'react-router';
import type { CalendarsPageMode } from '@/client/models';
import { getAppSource } from '@/config';
import { SPEC_PROJECT } from '@/config/constants';
import {
  completeGptTaskBeforeClosing,
  GamificationTaskId,
  SPEC_PROJECT_PARAM,
} from '@/engagement/special-projects';
import { useSingleRun } from '@/foundation/state/react';
import { getSearchParams, routes } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { useWhileMounted } from '@/ui/screen';
import { savePublicCalendars, skipCatalogTutorial } from './catalog-actions';
import { getCatalogSource, setTutorialMode } from './public-calendars-state';

/**
 * The project is read when the callback is made, before the save, so a later change of address
 * does not alter the report. Uids `a` and `b` are sent as `calendar_a` and `calendar_b`.
 */
function createSubscriptionRadar(statistic: string, source: CalendarsPageMode) {
  const specProject = getSearchParams()[SPEC_PROJECT_PARAM] ?? '';
  return (uids: readonly string[]) =>
    getVexor().send(statistic, {
      dwh: { source, calendar: uids.map((uid) => `calendar_${uid}`), specProject },
    });
}

/** Without `onSaved` a save leads to the calendar's first screen. */
export function usePublicCalendarsFooterActions(isTutorialMode: boolean, onSaved?: () => void) {
  const navigate = useNavigate();
  const [isSaving, run] = useSingleRun();
  const goToRoot = () => void navigate(routes.root.getLocation(getAppSource()));
  const leave = useWhileMounted(onSaved ?? goToRoot);

  async function save(): Promise<void> {
    // Taken before the first wait, so the click and both results are reported under the same
    // source.
    const source = getCatalogSource();
    getVexor().send('calendars-subscription-close-save', { dwh: { source } });
    const { payload } = await savePublicCalendars({
      subscriptionRadarCallback: createSubscriptionRadar('calendars_interesting_add_success', source),
      unsubscriptionRadarCallback: createSubscriptionRadar('calendars_interesting_delete_success', source),
    });
    // Without success the user stays where they are, and the tutorial mode stays on.
    if (!payload.isSaved) return;
    if (SPEC_PROJECT) await completeGptTaskBeforeClosing(GamificationTaskId.ADD_CALENDAR);
    leave();
    // Comes after leaving, because the wrapper shows its footer on this flag and could drop it
    // while the screen is still open.
    if (isTutorialMode) void setTutorialMode(false);
  }

  // Goes to the first screen even where `onSaved` is given, since nothing has been saved.
  function onClickSkip(): void {
    skipCatalogTutorial();
    goToRoot();
  }

  return { isSaving, onClickSave: () => void run(save), onClickSkip };
}
