import { expect, it } from 'vitest';
import { sanitizeDescription } from './sanitize-description';

it.each([
  ['color: red; background-color: rgb(1, 2, 3)', 'color: red; background-color: rgb(1, 2, 3);'],
  ['text-align: center; font-size: 14px; position: fixed', 'font-size: 14px; text-align: center;'],
  ['color: var(--x,url(//foreign.example/c)); font-weight: bold', 'font-weight: bold;'],
  ['position: fixed; background-color: url(//foreign.example/c)', null],
])('keeps of the style "%s" what loads nothing', (style, kept) => {
  const html = sanitizeDescription(`<span style="${style}">x</span>`, { keepsStyles: true });
  expect(
    new DOMParser().parseFromString(html, 'text/html').querySelector('span')?.getAttribute('style'),
  ).toBe(kept);
});
