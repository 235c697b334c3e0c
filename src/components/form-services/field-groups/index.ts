export { getCollapsedFieldGroups } from './collapsed-field-groups';
export type { FieldGroup } from './field-group';
export { clearUsedFieldGroups, markFieldGroupUsed } from './used-field-groups';
