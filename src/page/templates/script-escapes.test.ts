/*
 * Checks both escapes by their result: a value must survive being run as code, and code must lose
 * its closing tags.
 */
import { runInNewContext } from 'node:vm';
import { expect, it } from 'vitest';
import { removeScriptTagXss, stringifyEscapeScript } from './script-escapes';

it('keeps a value what it is, with nothing in its code that ends a script', () => {
  const value = { text: '</ScRipt><script><!--\u2028"' };
  const code = stringifyEscapeScript(value);
  expect(code).not.toMatch(/[<\u2028]/);
  expect(runInNewContext(`(${code})`)).toEqual(value);
});

it('takes the end of the element out of code, in any case', () => {
  // The comparison sign stays, since only a closing tag is replaced.
  expect(removeScriptTagXss('a<b,"</SCRIPT>"')).toBe('a<b,"\\x3c/script>"');
});
