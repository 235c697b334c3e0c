/** Elements in the document's order, by how many of the others they lie in: those of one depth do not lie in each other. */
export function groupByDepth(elements: readonly HTMLElement[]): HTMLElement[][] {
  const levels: HTMLElement[][] = [];
  const around: HTMLElement[] = [];
  for (const element of elements) {
    while (around.length > 0 && !around[around.length - 1]?.contains(element)) around.pop();
    const level = levels[around.length] ?? [];
    levels[around.length] = level;
    level.push(element);
    around.push(element);
  }
  return levels;
}
