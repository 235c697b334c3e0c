/** A custom property of the document's root, as computed: it may begin with a space. */
function readCssVariable(name: string, fallback = ''): string {
  return getComputedStyle(document.documentElement).getPropertyValue(name) || fallback;
}

export function readCssVariableInt(name: string, fallback = 0): number {
  const value = readCssVariable(name);
  return value ? Number.parseInt(value, 10) : fallback;
}
