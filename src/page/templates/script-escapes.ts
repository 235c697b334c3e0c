/** For code that must not close the script element around it. */
export function removeScriptTagXss(text: string): string {
  return text.replace(/<\/script/gi, '\\x3c/script');
}

/** A value as an expression for a script's code. It is no JSON any more: texts may be sums of parts. */
export function stringifyEscapeScript(value: unknown): string {
  return JSON.stringify(value)
    .replace(/(<\/?)(script)/gi, '$1"+"$2')
    .replaceAll('<', '\\x3c')
    .replaceAll('\u2028', '\\u2028')
    .replaceAll('\u2029', '\\u2029');
}
