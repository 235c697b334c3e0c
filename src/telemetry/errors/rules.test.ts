import { expect, it } from 'vitest';
import type { ErrorInfo } from './error-info';
import { isLoggingError } from './foreign-errors';
import { compileExpression, evaluateExpression } from './rule-expression';
import { createRuleRegistry } from './rule-registry';

const info: ErrorInfo = {
  url: '',
  name: 'Error',
  message: 'Timeout of a/b',
  source: 'https://a.ru/app.js',
  line: 1,
  col: 2,
  stack: '',
};

it.each([
  ['/timeout/.test(message) && !/cdn/.test(source)', true],
  ['/timeout/.test(message)&&/cdn/.test(source)', false],
  ['/timeout/g.test(message)', false],
  [String.raw`/a\/b|[/]c/.test(message)`, true],
  ['/x/.test(message) || /app/.test(source) && /x/.test(name)', false],
  ['/timeout/.test(message) || /x/.test(name) && /x/.test(source)', true],
  ['/x/.test(message) && (/a/.test(source) || /Error/.test(name)) || /1/.test(line)', true],
  ['(/timeout/.test(message) || /x/.test(name)) && /x/.test(source)', false],
  ['!!/timeout/.test(message)', true],
  ['/timeout/.test(nothing)', false],
  ['/./.test(stack)', false],
])('%s is %s', (expression, expected) => {
  expect(evaluateExpression(compileExpression(expression), info)).toBe(expected);
});

it.each([
  '&& /x/.test(name)',
  '/x/.test(name) &&',
  '/x/.test(name) && || /x/.test(name)',
  '/x/.test(name) and /x/.test(name)',
])('%s has an operator in the wrong place', (expression) => {
  expect(() => evaluateExpression(compileExpression(expression), info)).toThrow(/^Failed operation "/);
});

it('takes the first rule that matches, those of the priority list before the others', () => {
  const failures: string[] = [];
  const registry = createRuleRegistry((key, work, ...args) => {
    try {
      return work(...args);
    } catch {
      failures.push(key);
      return undefined;
    }
  });
  registry.set({
    broken: '/x/.test(name) &&',
    all: { test: true },
    fields: { test: { message: /timeout/i, line: 3 }, tag: 'self' },
    fn: { test: ({ line }) => line === 1 },
  });
  expect(registry.match(info)).toMatchObject({ category: 'all', tag: 'unk' });
  registry.priority(['missing', 'fields']);
  expect(registry.match(info)).toMatchObject({ category: 'fields', tag: 'self' });
  registry.basePriority(['fn']);
  expect(registry.match(info)?.category).toBe('fn');
  expect(failures).toEqual(['MCL:matchrule:broken']);
  expect(() => registry.update('all', { test: '/(/.test(name)' })).toThrow(SyntaxError);
  expect(registry.match(info)?.category).toBe('fn');
  registry.set('clear');
  expect(registry.match(info)).toBeUndefined();
});

it.each([
  ['TypeError: dead object', {}, false],
  ['TypeError', {}, true],
  ['x', { stack: 'at f (https://ad-network.example/a.js:1:1)' }, false],
  ['x', { source: 'chrome-extension://abc/a.js' }, false],
  ['x', { stack: 'Error\n at f (moz-extension://abc/a.js:1:1)' }, false],
  ['x', { source: 'file:///x/KorvaloMail.app/www/calendar-superapp/js/app.js' }, true],
  ['x', { source: 'file:///x/other/app.js' }, false],
])('an error "%s" with %j is worth a report: %s', (message, texts, expected) => {
  expect(isLoggingError({ message, ...texts })).toBe(expected);
});
