/*
 * Checks what the SVG cleaner removes and what it keeps, by comparing the markup left inside the
 * root element.
 */
import { expect, it } from 'vitest';
import { cleanSvg } from './clean-svg';

/**
 * Optional chaining turns a null drawing into undefined, which the last test relies on.
 */
const clean = (content: string) =>
  cleanSvg(`<svg xmlns="http://www.w3.org/2000/svg" onload="run()">${content}</svg>`)?.innerHTML;
const PATH = '<path d="M0 0"></path>';

it.each([
  ['a script', `<script>run()</script>${PATH}`],
  ['a handler', '<path d="M0 0" onclick="run()"/>'],
  ['a foreign object', `${PATH}<foreignObject></foreignObject>`],
  ['an outside picture', `<image href="https://evil.example/a.png"/>${PATH}`],
  ['an outside paint', '<path d="M0 0" fill="url( https://evil.example/a.svg#b)"/>'],
  ['an outside link', '<path d="M0 0" href="//evil.example"/>'],
  ['a style sheet', `<style>body { display: none }</style>${PATH}`],
])('%s is taken out', (_name, content) => {
  // Each case must come down to exactly the bare path, so a leftover tag and a lost shape both
  // fail it.
  expect(clean(content)).toBe(PATH);
});

it('keeps references within the drawing, and gives nothing for one without shapes', () => {
  expect(clean('<path d="M0 0" fill="url(#shine)"/>')).toContain('url(#shine)');
  expect(clean('<script>run()</script>')).toBeUndefined();
});
