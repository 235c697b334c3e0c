/*
 * Builds the plain objects that describe single items of the native toolbar: buttons, labels and
 * the drop-down of views. Each builder sets the item's `type`, its content and a `ui_test_id`
 * looked up for the place where the item stands. Taps are described as data: an action carries the
 * text of a registered function, never the function itself, so the items can be serialized.
 */
import { getUnixTime } from 'date-fns';
import { getToolbarElementIds, ToolbarPlace } from '@/config';
import { type CalendarDate, toClockDate } from '@/foundation/dates';
import { type ToolbarAction, ToolbarActionType, ToolbarButtonType, ToolbarItemType } from '../toolbar-enums';
import { VIEW_TITLES } from './toolbar-assets';

export interface ToolbarItem {
  type: ToolbarItemType;
  ui_test_id: string;
  [field: string]: unknown;
}

export interface CustomLabel {
  title: string;
  subtitle: string;
  image: string;
  customLabelAction: string;
}

/** A text for each view of the drop-down. */
export type ByMenuView = Partial<Record<'day' | 'agenda' | 'year', string>>;

const { BUTTON, LABEL, CUSTOM_LABEL, MENU } = ToolbarItemType;
const { BACK, CLOSE, CUSTOM, DATE_PICKER } = ToolbarButtonType;

/**
 * An omitted place means the top bar; the builders pass their optional `place` straight through
 * and rely on this default.
 */
const getIds = (place: ToolbarPlace = ToolbarPlace.TOP_BAR) => getToolbarElementIds(place);

/** A tap calls the function of the page that was registered under this text. */
export function createMethodAction(value = ''): ToolbarAction {
  return { type: ToolbarActionType.METHOD, value };
}

function createBackButton(place?: ToolbarPlace): ToolbarItem {
  return { type: BUTTON, button_type: BACK, ui_test_id: getIds(place).BACK_BTN };
}

function createCloseButton(place?: ToolbarPlace): ToolbarItem {
  return { type: BUTTON, button_type: CLOSE, ui_test_id: getIds(place).CLOSE_BTN };
}

function createToolbarButtonByType(type: ToolbarButtonType, place?: ToolbarPlace): ToolbarItem {
  // Only CLOSE is told apart. Every other type, DATE_PICKER and CUSTOM included, gives a back
  // button, so those two need their own builders.
  return type === CLOSE ? createCloseButton(place) : createBackButton(place);
}

function createDatePickerButton(day: CalendarDate, place?: ToolbarPlace): ToolbarItem {
  return {
    type: BUTTON,
    button_type: DATE_PICKER,
    // The native picker reads it by the device's clock.
    date: getUnixTime(toClockDate(day)),
    ui_test_id: getIds(place).DATE_PICKER_BTN,
  };
}

function createCustomButton(
  image: string,
  action: ToolbarAction,
  title?: string,
  place?: ToolbarPlace,
): ToolbarItem {
  return { type: BUTTON, button_type: CUSTOM, title, image, action, ui_test_id: getIds(place).CUSTOM };
}

function createLabel(title: string, place?: ToolbarPlace): ToolbarItem {
  return { type: LABEL, title, ui_test_id: getIds(place).LABEL };
}

function createCustomLabel(
  { title, subtitle, image, customLabelAction }: CustomLabel,
  place?: ToolbarPlace,
): ToolbarItem {
  // The label is tappable as a whole: its action goes by the text in `customLabelAction`, which
  // has to be a registered name.
  const action = createMethodAction(customLabelAction);
  return { type: CUSTOM_LABEL, title, subtitle, image, action, ui_test_id: getIds(place).LABEL };
}

function createViewMenu(
  selectedTitle: string,
  handlers: ByMenuView,
  icons: ByMenuView,
  place?: ToolbarPlace,
): ToolbarItem {
  const ids = getIds(place);
  // Both maps are partial. A view without an icon gets an empty image, and one without a handler
  // gets the empty default of `createMethodAction`; the item itself stays in the menu either way.
  const createItem = (view: keyof ByMenuView, title: string, ui_test_id: string) => ({
    title,
    image: icons[view] ?? '',
    action: createMethodAction(handlers[view]),
    ui_test_id,
  });
  const items = [
    createItem('day', VIEW_TITLES.DAY, ids.VIEW_MENU_DAY),
    createItem('agenda', VIEW_TITLES.AGENDA, ids.VIEW_MENU_AGENDA),
    createItem('year', VIEW_TITLES.YEAR, ids.VIEW_MENU_YEAR),
  ];
  // The current view is found by its displayed title, so `selectedTitle` must equal one of the
  // `VIEW_TITLES` texts exactly. The year's title gives 2; an unknown title gives -1 from
  // `findIndex`, which is raised to 0 and marks the day.
  const selected = Math.max(
    0,
    items.findIndex(({ title }) => title === selectedTitle),
  );
  return { type: MENU, selected, items, ui_test_id: ids.MENU };
}

/** The items of the native title bar. */
export const toolbarTemplates = {
  createBackButton,
  createCloseButton,
  createToolbarButtonByType,
  createDatePickerButton,
  createCustomButton,
  createLabel,
  createCustomLabel,
  createViewMenu,
};
