/** JSON that can stand inside a script element: no text in it can close the element or open a comment. */
export function stringifyJsonForScriptContent(value: unknown): string | null {
  return stringify(value)?.replaceAll('<', '\\u003c') ?? null;
}

function stringify(value: unknown): string | undefined {
  try {
    return JSON.stringify(value);
  } catch (stringifyError) {
    return JSON.stringify({ stringifyError });
  }
}
