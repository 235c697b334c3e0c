/*
 * Sends real click events and imitated navigate events through one installation of `stayOnPage`,
 * and checks what is opened outside, prevented or refused. The listeners stay on the window for
 * the whole run, so the cases share both mocks, and `open` is cleared before each tap.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { allowLeavingFor, stayOnPage } from './index';

const { origin } = window.location;
const OTHER = 'https://foreign.example/a';
const [open, onRefusal] = [vi.fn(), vi.fn()];
const navigation = new EventTarget();

beforeAll(() => {
  // The stub must be in place before `stayOnPage` runs: it looks for `navigation` once and adds no
  // navigate listener without it.
  vi.stubGlobal('navigation', navigation);
  stayOnPage(open, onRefusal);
});

afterAll(() => void vi.unstubAllGlobals());

it.each([
  [`<a href="${OTHER}"><b>x</b></a>`, [OTHER], true],
  [`<a href="${OTHER}" target="_top"><b>x</b></a>`, [OTHER], true],
  // The browser opens these in a window of their own, or hands them to an app.
  [`<a href="${OTHER}" target="_blank"><b>x</b></a>`, [], false],
  [`<a href="${origin}/b"><b>x</b></a>`, [], false],
  ['<a href="portal://calendar"><b>x</b></a>', [], false],
  ['<a href="mailto:a@b.example"><b>x</b></a>', [], false],
])('a tap on %s', (html, opened, isPrevented) => {
  open.mockClear();
  document.body.innerHTML = html;
  const click = new MouseEvent('click', { bubbles: true, cancelable: true });
  document.querySelector('b')?.dispatchEvent(click);
  expect([open.mock.calls.flat().slice(0, 1), click.defaultPrevented]).toEqual([opened, isPrevented]);
});

it('lets the page go only where it has decided to go itself', () => {
  const isRefused = (url: string) => {
    const event = Object.assign(new Event('navigate', { cancelable: true }), { destination: { url } });
    // `dispatchEvent` returns false once a listener has called `preventDefault`, so the negation
    // reads as "refused".
    return !navigation.dispatchEvent(event);
  };
  allowLeavingFor('https://account.example/login');
  expect(['https://account.example/login', `${origin}/b`, 'portal://calendar', OTHER].map(isRefused)).toEqual(
    [false, false, false, true],
  );
  expect(onRefusal.mock.calls).toEqual([[OTHER]]);
});
