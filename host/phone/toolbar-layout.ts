/** What the page wants done at a tap on something that the native app draws. */
export interface ToolbarAction {
  type: string;
  value: string;
}

interface DrawnItem {
  ui_test_id?: string;
}

interface NavigationItem extends DrawnItem {
  button_type: string;
}

interface MenuItem extends DrawnItem {
  title: string;
  image?: string;
  badge?: string;
  action: ToolbarAction;
}

export type TitleItem = DrawnItem &
  (
    | { type: 'label'; title: string }
    | { type: 'custom_label'; title: string; subtitle?: string; image?: string; action: ToolbarAction }
    | { type: 'menu'; selected: number; items: MenuItem[] }
  );

export interface ActionItem extends DrawnItem {
  button_type: string;
  title?: string;
  image?: string;
  /** Seconds since the epoch. */
  date?: number;
  action?: ToolbarAction;
}

interface MenuSection {
  title: string;
  selectable: boolean;
  selected?: number;
  items: MenuItem[];
}

export interface ToolbarLayout {
  top_bar: { navigation_item?: NavigationItem; title_item?: TitleItem; action_items?: ActionItem[] };
  navigation_menu?: { title: string; icon: string; sections: MenuSection[] };
}

/** Null for a text that is no layout: the title bar then stays as it is. */
export function parseToolbarLayout(text: unknown): ToolbarLayout | null {
  if (typeof text !== 'string') return null;
  try {
    const { layout } = JSON.parse(text) as { layout?: ToolbarLayout };
    return layout?.top_bar ? layout : null;
  } catch {
    return null;
  }
}

/** The page names its own icons from "static" on, without the folder that the app serves them from. */
export function getImageAddress(image: string): string {
  return image.startsWith('static') ? `/bundles/calendar-superapp/${image}` : image;
}
