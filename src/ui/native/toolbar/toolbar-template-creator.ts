/*
 * Assembles complete toolbar documents from the item builders in toolbar-templates. Each public
 * method puts together a top bar of its own shape and passes it to `createDocument`, which adds
 * the version and the side menu. The menu is built once, in the constructor, from the registered
 * names and the menu state, so every document of one creator shares it; a changed menu state needs
 * a new creator.
 */
import type { CalendarDate } from '@/foundation/dates';
import type { ToolbarButtonType } from '../toolbar-enums';
import type { RegisteredNames } from './native-routes';
import { createNavigationMenu, type MenuState } from './navigation-menu';
import {
  type ByMenuView,
  type CustomLabel,
  toolbarTemplates as items,
  type ToolbarItem,
} from './toolbar-templates';

interface TopBar {
  navigation_item?: ToolbarItem;
  title_item: ToolbarItem;
  action_items?: ToolbarItem[];
}

export interface ViewMenuOptions {
  selectedDate: CalendarDate;
  selectedTitle: string;
  handlers: ByMenuView;
  icons: ByMenuView;
}

/**
 * The part that both drop-down templates share: the view menu takes the place of the title, and
 * the date picker is the single action.
 */
function createViewMenuBar({ selectedDate, selectedTitle, handlers, icons }: ViewMenuOptions): TopBar {
  return {
    title_item: items.createViewMenu(selectedTitle, handlers, icons),
    action_items: [items.createDatePickerButton(selectedDate)],
  };
}

/** The whole documents that the native side draws: a title bar of some kind, and always the side menu. */
export class ToolbarTemplateCreator {
  private readonly navigationMenu: ReturnType<typeof createNavigationMenu>;

  constructor(names: RegisteredNames, menuState: MenuState) {
    this.navigationMenu = createNavigationMenu(names, menuState);
  }

  createNavigationWithLabelAndIconsTemplate(
    navigationType: ToolbarButtonType,
    title: string,
    actions?: ToolbarItem[],
  ) {
    return this.createDocument({
      navigation_item: items.createToolbarButtonByType(navigationType),
      title_item: items.createLabel(title),
      action_items: actions,
    });
  }

  createViewMenuWithDatePickerTemplate(options: ViewMenuOptions) {
    return this.createDocument(createViewMenuBar(options));
  }

  createNavigationViewMenuWithActionsTemplate(
    options: ViewMenuOptions & { navigationType: ToolbarButtonType },
  ) {
    // The shared bar has no `navigation_item`, so spreading it after the button overwrites
    // nothing.
    return this.createDocument({
      navigation_item: items.createToolbarButtonByType(options.navigationType),
      ...createViewMenuBar(options),
    });
  }

  createCustomLabelTemplate(label: CustomLabel, navigationType?: ToolbarButtonType) {
    // Without a type the field is present but undefined. `JSON.stringify` leaves such fields out,
    // so the serialized bar has no navigation button at all.
    return this.createDocument({
      navigation_item: navigationType && items.createToolbarButtonByType(navigationType),
      title_item: items.createCustomLabel(label),
    });
  }

  private createDocument(topBar: TopBar) {
    return { version: 0.1, layout: { top_bar: topBar, navigation_menu: this.navigationMenu } };
  }
}
