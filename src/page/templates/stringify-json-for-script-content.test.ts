/*
 * Checks the escaped text and the two values that JSON cannot hold.
 */
import { expect, it } from 'vitest';
import { stringifyJsonForScriptContent } from './stringify-json-for-script-content';

it('gives JSON that cannot end the script element around it', () => {
  const loop: Record<string, unknown> = {};
  loop.self = loop;
  expect(stringifyJsonForScriptContent({ text: '</script><!--' })).toBe(
    '{"text":"\\u003c/script>\\u003c!--"}',
  );
  expect(stringifyJsonForScriptContent(undefined)).toBeNull();
  // The loop makes JSON.stringify throw, and an error has no enumerable fields, hence the empty
  // object.
  expect(stringifyJsonForScriptContent(loop)).toBe('{"stringifyError":{}}');
});
