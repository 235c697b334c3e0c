/** SQLite refuses expressions that are nested deeper than 1000, and a chain of conditions nests at each. */
const MAX_CHAIN_LENGTH = 200;

/** Long chains are cut into groups; the conditions keep their order. */
export function joinConditions(conditions: readonly string[], operator: 'AND' | 'OR'): string {
  if (conditions.length <= MAX_CHAIN_LENGTH) return conditions.join(` ${operator} `);
  const groups: string[] = [];
  for (let start = 0; start < conditions.length; start += MAX_CHAIN_LENGTH) {
    groups.push(`(${conditions.slice(start, start + MAX_CHAIN_LENGTH).join(` ${operator} `)})`);
  }
  return joinConditions(groups, operator);
}
