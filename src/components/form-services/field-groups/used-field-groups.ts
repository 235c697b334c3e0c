/*
 * Remembers, page-wide, which field groups were marked, until all are cleared.
 */
import type { FieldGroup } from './field-group';

const usedGroups = new Set<FieldGroup>();

export function markFieldGroupUsed(group: FieldGroup): void {
  usedGroups.add(group);
}

export function clearUsedFieldGroups(): void {
  usedGroups.clear();
}
