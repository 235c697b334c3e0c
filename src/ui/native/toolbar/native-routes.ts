import { NativeRouteName } from '@/config';
import { TUTORIAL_TITLE } from '@/navigation';
import type { NativeHandler } from '../external-router';
import { VIEW_TITLES } from './toolbar-assets';
import type { ToolbarItem } from './toolbar-templates';

/** Functions of the page by name; their order gives them their numbers. */
export type ToolbarHandlers = Readonly<Record<string, NativeHandler>>;
/** For each name of a handler, the text by which the native side calls it. */
export type RegisteredNames = Readonly<Record<string, string | undefined>>;

export interface NativeRouteOptions {
  routeName?: NativeRouteName;
  handlers?: ToolbarHandlers;
}

/** What a screen wants in the native title bar. Keep it the same object between renders: each new one is sent. */
export class NativeRoute<Options extends NativeRouteOptions = NativeRouteOptions> {
  readonly name: string;
  readonly options: Options & { routeName: NativeRouteName };

  constructor(name: string, options: Options) {
    this.name = name;
    this.options = { ...options, routeName: options.routeName ?? NativeRouteName.UNKNOWN };
  }
}

export interface TitledRouteOptions extends NativeRouteOptions {
  title: string;
  actionButtons?: (names: RegisteredNames) => ToolbarItem[];
}

/** A back arrow and a title. */
export class TitledNativeRoute extends NativeRoute<TitledRouteOptions> {
  constructor(name: string, { title = '', ...options }: Partial<TitledRouteOptions> = {}) {
    super(name, { title, ...options });
  }
}

export interface ViewMenuRouteOptions extends NativeRouteOptions {
  /** One of `VIEW_TITLES`. */
  selectedOption: string;
}

/** A drop-down of the views and a date picker. */
export class ViewMenuNativeRoute extends NativeRoute<ViewMenuRouteOptions> {
  constructor(
    name: string,
    { selectedOption = VIEW_TITLES.DAY, ...options }: Partial<ViewMenuRouteOptions> = {},
  ) {
    super(name, { selectedOption, ...options });
  }
}

export interface CustomLabelRouteOptions extends NativeRouteOptions {
  title: string;
  subtitle: string;
  image: string;
}

/** A title that can be tapped. */
export class CustomLabelNativeRoute extends NativeRoute<CustomLabelRouteOptions> {
  constructor({ title = '', subtitle = '', image = '', ...options }: Partial<CustomLabelRouteOptions> = {}) {
    super(NativeRouteName.UNKNOWN, { title, subtitle, image, ...options });
  }
}

/** Takes the place of the screen's own route while the sidebar is open. */
export const SIDEBAR_NATIVE_ROUTE = new TitledNativeRoute('calendars', { title: TUTORIAL_TITLE });
