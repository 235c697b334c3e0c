/*
 * Describes the native side menu as plain data in two sections, views and other pages. Feature
 * flags and the enabled view modes decide which items appear, and each item joins a title, an
 * icon, a test id and the action for its handler. The handler names must already be registered,
 * since the actions are made from the texts in `names`.
 */
import { getToolbarElementIds, ToolbarPlace, TouchViewMode } from '@/config';
import {
  BIRTHDAY_ENTRY_POINT,
  CONGRATULATION_DEFAULT_ENTRY_POINT_ENABLED,
  DRAFT_EVENT_ENABLED,
  NATIVE_SETTINGS_ENABLED,
  NEW_YEAR_ENTRY_POINT,
  TOUCH_VIEW_MODES,
  UPDATES_PAGE_ENABLED,
} from '@/config/constants';
import { isTruthy } from '@/foundation/guards';
import { formatMessage } from '@/foundation/messages';
import { messages } from './messages';
import type { RegisteredNames } from './native-routes';
import { NATIVE_TOOLBAR_ASSETS } from './toolbar-assets';
import { createMethodAction } from './toolbar-templates';

export interface MenuState {
  /** The title of the current view. */
  selectedTitle?: string;
  /**
   * Shown only where the inbox item is, that is, when the updates page is turned off.
   */
  inboxBadge?: string;
  updatesBadge?: string;
}

const { icons, viewSection, otherSection, handlers } = NATIVE_TOOLBAR_ASSETS;
/**
 * Both sections have a `title`, and the later one wins here. That does no harm, as items are
 * looked up by handler keys and `title` is not one of them.
 */
const titles = { ...viewSection, ...otherSection };

/** The native side menu: the views, then the other pages. */
export function createNavigationMenu(
  names: RegisteredNames,
  { selectedTitle, inboxBadge, updatesBadge }: MenuState,
) {
  const ids = getToolbarElementIds(ToolbarPlace.NAVIGAION_MENU);
  // The key leads to the title and to the handler's name, and that name to the registered calling
  // text, which is undefined if the screen gave no such handler.
  const item = (key: keyof typeof handlers, image: string, ui_test_id: string, badge?: string) => ({
    title: titles[key],
    image,
    action: createMethodAction(names[handlers[key]]),
    ui_test_id,
    badge,
  });
  const has = (view: TouchViewMode) => TOUCH_VIEW_MODES.includes(view);

  // The order is fixed here, whatever the order of TOUCH_VIEW_MODES. Views that are turned off
  // leave `false`, which the filter removes.
  const views = [
    has(TouchViewMode.DAY) && item('day', icons.day, ids.VIEW_MENU_DAY),
    has(TouchViewMode.YEAR) && item('year', icons.year, ids.VIEW_MENU_YEAR),
    has(TouchViewMode.AGENDA) && item('agenda', icons.agenda, ids.VIEW_MENU_AGENDA),
    has(TouchViewMode.ML_EVENTS) && item('mlEvents', icons.mlEvents, ids.VIEW_MENU_ML_EVENTS),
  ].filter(isTruthy);

  // Updates and inbox share the first place, so exactly one of them is present.
  const pages = [
    UPDATES_PAGE_ENABLED
      ? item('updates', icons.updates, ids.OTHER_MENU_UPDATES, updatesBadge)
      : item('inbox', icons.inbox, ids.OTHER_MENU_INBOX, inboxBadge),
    DRAFT_EVENT_ENABLED && item('draft', icons.draft, ids.OTHER_MENU_DRAFT),
    item('calendars', icons.calendar, ids.OTHER_MENU_CALENDARS),
    NATIVE_SETTINGS_ENABLED && item('settings', icons.settings, ids.OTHER_MENU_SETTINGS),
    BIRTHDAY_ENTRY_POINT && item('birthday', icons.cake, ids.OTHER_MENU_BIRTHDAY),
    NEW_YEAR_ENTRY_POINT && item('newYear', icons.stars, ids.OTHER_MENU_NEW_YEAR),
    CONGRATULATION_DEFAULT_ENTRY_POINT_ENABLED &&
      item('congratulationAi', icons.stars, ids.OTHER_MENU_CONGRATULATION_AI),
  ].filter(isTruthy);

  // Counted after the filter, so that it fits the list that is sent: with only day and agenda
  // enabled, agenda is 1 and not 2. It is -1 when no title matches.
  const selected = views.findIndex(({ title }) => title === selectedTitle);
  return {
    title: formatMessage(messages.menu),
    icon: icons.navMenu,
    sections: [
      { items: views, selected, selectable: true, title: viewSection.title },
      { selectable: false, title: otherSection.title, items: pages },
    ],
  };
}
