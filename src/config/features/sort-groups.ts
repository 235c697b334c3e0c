/*
 * Reorders a list in one pass, moving each match to the front as it is met, so later matches end
 * up before earlier ones.
 */
import type { FeatureEntry } from './feature-entry';

function moveToFront<T>(items: T[], index: number, count: number): void {
  items.unshift(...items.splice(index, count));
}

/** Brings the entries with a truthy field to the front, groups whole; changes and returns the list. */
export function sortGroups<T extends Partial<FeatureEntry>>(items: T[], key: keyof T): T[] {
  let group: { header: T; size: number } | undefined;
  for (let index = 0; index < items.length; index += 1) {
    const item = items[index];
    if (!item) continue;
    if (item.children) group = { header: item, size: item.children.length + 1 };
    if (index === 0 || !item[key]) continue;

    if (item.children) {
      moveToFront(items, index, item.children.length + 1);
    } else if (item.depends && group) {
      // The member is first put right behind its header, then the whole group moves, so a match
      // inside a group brings the group along.
      items.splice(index, 1);
      const headerIndex = items.indexOf(group.header);
      items.splice(headerIndex + 1, 0, item);
      moveToFront(items, headerIndex, group.size);
    } else {
      moveToFront(items, index, 1);
    }
  }
  return items;
}
