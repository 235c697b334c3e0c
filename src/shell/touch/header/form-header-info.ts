import { ML_EVENTS_PAGE_NAME } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import {
  CALENDAR_PAGE_TITLES,
  EVENT_PAGE_TITLES,
  locationService,
  PUBLIC_CALENDARS_TITLE,
  TEMPLATES_TITLE,
  TUTORIAL_TITLE,
  UPDATES_TITLE,
} from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { messages } from './messages';

/** Where the user is in the catalogue of public calendars. */
export interface CatalogState {
  categoryName?: string | undefined;
  isRoot: boolean;
  /** The catalogue stands in for the tutorial. */
  isTutorial: boolean;
  goLevelUp: () => void;
  skipTutorial: () => void;
}

export interface FormHeaderInfo {
  title: string | undefined;
  /** The page was opened from the sidebar, which comes back when it closes. */
  needToggleSidebar: boolean;
  isCrossButton: boolean;
  /** Runs after the page has closed. */
  extendedCloseForm?: (() => void) | undefined;
}

const titled = (title: string | undefined): FormHeaderInfo => ({
  title,
  needToggleSidebar: false,
  isCrossButton: false,
});

export function getFormHeaderInfo(path: string, editTitle: string, catalog?: CatalogState): FormHeaderInfo {
  // Before the words that may stand anywhere in a path: the address of an imported calendar can hold any of them.
  const calendarAction = locationService.isCalendarAction(path)?.params.calendarAction;
  if (calendarAction) return { ...titled(CALENDAR_PAGE_TITLES[calendarAction]), needToggleSidebar: true };

  if (path.includes('tutorial')) return { ...titled(TUTORIAL_TITLE), isCrossButton: true };
  if (path.includes('templateEvents')) return titled(TEMPLATES_TITLE);
  if (locationService.isTouchUpdatesView(path)) return titled(UPDATES_TITLE);
  if (path.includes('calendar')) return { ...titled(''), needToggleSidebar: true };
  if (locationService.isPublicCalendarsPage(path)) return getCatalogInfo(catalog);
  if (locationService.isTouchMlEventsPage(path)) return titled(ML_EVENTS_PAGE_NAME);
  if (locationService.isTouchCongratulationsPage(path)) return titled(formatMessage(messages.congratulation));

  const eventAction = locationService.isEventAction(path)?.params.eventAction;
  if (!eventAction) return titled('');
  return titled(eventAction === 'edit' ? editTitle : EVENT_PAGE_TITLES[eventAction]);
}

function getCatalogInfo(catalog: CatalogState | undefined): FormHeaderInfo {
  if (!catalog) return { ...titled(PUBLIC_CALENDARS_TITLE), needToggleSidebar: true };
  const skip = () => {
    catalog.skipTutorial();
    getVexor().send('tutorial_skip');
  };
  const leaveCategory = catalog.isRoot ? undefined : catalog.goLevelUp;
  return {
    title: catalog.categoryName || PUBLIC_CALENDARS_TITLE,
    needToggleSidebar: catalog.isRoot,
    isCrossButton: catalog.isTutorial,
    extendedCloseForm: catalog.isTutorial ? skip : leaveCategory,
  };
}
