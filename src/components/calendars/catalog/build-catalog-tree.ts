/*
 * Builds the tree of categories from the flat list of public calendars, whose paths are names
 * joined by a separator. For each path of a calendar the code walks down from the root, adds the
 * nodes that are missing, and lists the calendar at the last one. A calendar with alternative
 * paths thus appears in several places.
 */
import { setTrailingSlash } from '@/config';
import { BASE_STATIC_IMGS2_URL, NEW_PUBLIC_CALENDARS_CATEGORIES_PICTURES } from '@/config/constants';
import { isString } from '@/foundation/guards';
import { toShownLine } from '@/foundation/text';
import { getCalendarTitle } from '@/ui/text';
import { CATALOG_PATH_SEPARATOR, CatalogNode, CatalogNodeType, type PublicCalendar } from './catalog-node';

const ICONS_URL = `${setTrailingSlash(BASE_STATIC_IMGS2_URL, false)}/public-calendar-icons`;
/** Folders that lie deeper have no picture. */
const ICON_DEPTH = 1;

export const DEFAULT_PUBLIC_CALENDAR_ICON = `${ICONS_URL}/star.png`;

function getFolderIcon(name: string): string {
  // The check covers names missing from the table and also inherited ones: "constructor" finds a
  // function here and gets the star.
  const file = NEW_PUBLIC_CALENDARS_CATEGORIES_PICTURES[name];
  return isString(file) ? `${ICONS_URL}/${file}` : DEFAULT_PUBLIC_CALENDAR_ICON;
}

function createChild(parent: CatalogNode, name: string, isLast: boolean): CatalogNode {
  const depth = parent.path.length;
  // A single letter heads a part of a list that goes by the alphabet.
  const isChapter = depth === 0 || (isLast && name.length === 1);
  // Depth is counted from the parent: in "Спорт|Футбол|Клубы" the names have depths 0, 1 and 2, so
  // only "Футбол" gets a picture.
  const iconUrl = !isChapter && depth === ICON_DEPTH ? getFolderIcon(name) : undefined;
  return new CatalogNode(parent, isChapter ? CatalogNodeType.CHAPTER : CatalogNodeType.FOLDER, {
    name,
    iconUrl,
  });
}

function listAt(root: CatalogNode, path: string, calendar: PublicCalendar): void {
  const names = path.split(CATALOG_PATH_SEPARATOR).map(toShownLine);
  let node = root;
  for (const [depth, name] of names.entries()) {
    // Paths with a common beginning share nodes: after "a|bb", the path "a|bb|cc" adds only "cc".
    const child = node.children[name] ?? createChild(node, name, depth === names.length - 1);
    node.children[name] = child;
    node = child;
  }
  // Splitting gives at least one name, so the walk ends below the root, on a node with data; only
  // the root has none.
  if (!node.data) return;
  node.data.calendars ??= [];
  node.data.calendars.push(calendar);
}

export function buildCatalogTree(calendars: readonly PublicCalendar[]): CatalogNode {
  const root = new CatalogNode();
  for (const calendar of calendars) {
    // The copy leaves the caller's title untouched, and all paths of the calendar share it.
    const shown = { ...calendar, title: getCalendarTitle(calendar.title) };
    for (const path of [calendar.catalogPath, ...(calendar.alternativePaths ?? [])]) {
      // A calendar without any path does not get into the tree.
      if (isString(path)) listAt(root, path, shown);
    }
  }
  return root;
}
