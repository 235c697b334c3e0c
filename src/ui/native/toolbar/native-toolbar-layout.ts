import { NativeHandlerName, SuperappOpenMode, superappConfig } from '@/config';
import { NATIVE_HANDLER_STUB_COUNT } from '@/config/constants';
import { getToday } from '@/config/user-time';
import type { CalendarDate } from '@/foundation/dates';
import { noop } from '@/foundation/functions';
import { getExternalRouter, installHandler } from '../external-router';
import { ToolbarButtonType } from '../toolbar-enums';
import {
  CustomLabelNativeRoute,
  type NativeRoute,
  type RegisteredNames,
  TitledNativeRoute,
  type ToolbarHandlers,
  ViewMenuNativeRoute,
} from './native-routes';
import type { MenuState } from './navigation-menu';
import { MINI_CALENDAR_TOOLBAR_ASSETS, NATIVE_TOOLBAR_ASSETS } from './toolbar-assets';
import { ToolbarTemplateCreator } from './toolbar-template-creator';

export interface LayoutOptions extends MenuState {
  handlers?: ToolbarHandlers;
  date?: CalendarDate;
}

/** The native side calls these by their own names, without being told. */
const FIXED_NAMES = [NativeHandlerName.SetSelectedDate, NativeHandlerName.SetSelectView];

const getNumberedName = (position: number) => `remoteLayoutHandler${position}`;

function registerHandlers(handlers: ToolbarHandlers): RegisteredNames {
  for (const name of FIXED_NAMES) {
    const handler = handlers[name];
    if (handler) installHandler(name, handler);
  }
  return Object.fromEntries(
    Object.entries(handlers).map(([name, handler], position) => [
      name,
      installHandler(getNumberedName(position), handler),
    ]),
  );
}

function createDocument(route: NativeRoute, names: RegisteredNames, options: LayoutOptions): object | null {
  const creator = new ToolbarTemplateCreator(names, options);
  const openMode = superappConfig.SUPERAPP_OPEN_MODE;
  const navigationType = openMode === SuperappOpenMode.STAND_ALONE ? ToolbarButtonType.CLOSE : undefined;

  if (route instanceof TitledNativeRoute) {
    const { title, actionButtons } = route.options;
    return creator.createNavigationWithLabelAndIconsTemplate(
      ToolbarButtonType.BACK,
      title,
      actionButtons?.(names),
    );
  }
  if (route instanceof CustomLabelNativeRoute) {
    const customLabelAction = names[MINI_CALENDAR_TOOLBAR_ASSETS.handlers.click] ?? '';
    return creator.createCustomLabelTemplate({ ...route.options, customLabelAction }, navigationType);
  }
  if (!(route instanceof ViewMenuNativeRoute) || !names.onSelectDayView || !names.onSelectAgendaView)
    return null;

  const menu = {
    selectedDate: options.date ?? getToday(),
    selectedTitle: route.options.selectedOption,
    handlers: {
      day: names.onSelectDayView,
      agenda: names.onSelectAgendaView,
      // Without this the drop-down would offer a year that no tap opens.
      year: names.onSelectYearView ?? names[NATIVE_TOOLBAR_ASSETS.handlers.year],
    },
    icons: NATIVE_TOOLBAR_ASSETS.icons,
  };
  if (navigationType) return creator.createNavigationViewMenuWithActionsTemplate({ ...menu, navigationType });
  return openMode === SuperappOpenMode.PORTAL ? creator.createViewMenuWithDatePickerTemplate(menu) : null;
}

/** One screen's title bar and menu, with the functions that their items call. */
export class NativeToolbarLayout {
  /** JSON text; null when the native side is to keep a bar of its own. */
  readonly layout: string | null;
  private readonly handlers: ToolbarHandlers;

  /** For a screen without a bar: the native side may still show the last one, and must not call what is missing. */
  static registerStubHandlers(): void {
    for (let position = 0; position < NATIVE_HANDLER_STUB_COUNT; position++) {
      installHandler(getNumberedName(position), noop);
    }
  }

  constructor(route: NativeRoute, options: LayoutOptions = {}) {
    this.handlers = { ...options.handlers, ...route.options.handlers };
    const document = createDocument(route, registerHandlers(this.handlers), options);
    this.layout = document && JSON.stringify(document);
  }

  /** The numbered functions stay until the next layout takes their places. */
  destroy(): void {
    for (const name of Object.keys(this.handlers)) Reflect.deleteProperty(getExternalRouter(), name);
  }
}
