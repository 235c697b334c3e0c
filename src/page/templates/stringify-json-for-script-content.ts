/** JSON that can stand inside a script element: no text in it can close the element or open a comment. */
export function stringifyJsonForScriptContent(value: unknown): string | null {
  const json = stringify(value);
  return json === undefined ? null : removeScriptTagXssInJson(json);
}

export function removeScriptTagXssInJson(json: string): string {
  return json.replaceAll('<', '\\u003c');
}

function stringify(value: unknown): string | undefined {
  try {
    return JSON.stringify(value);
  } catch (stringifyError) {
    return JSON.stringify({ stringifyError });
  }
}
