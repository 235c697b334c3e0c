import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { createRetryCDN } from './cdn-retry';
import { createModuleLoader } from './module-loader';

const send = vi.fn();
const file = 'https://img.korvalo.example/a.js?v=1';

beforeAll(() => createRetryCDN({ MAX_RETRY: null, getVexor: () => ({ send }) }));
beforeEach(() => {
  vi.useFakeTimers();
  send.mockReset();
  document.head.innerHTML = '';
});
afterEach(() => void vi.useRealTimers());

function fail(element: Element | null): void {
  element?.dispatchEvent(new Event('error'));
  vi.advanceTimersByTime(5000);
}

it('tries a script four times, once through its own host, and only then lets its loader know', () => {
  const onerror = vi.fn();
  document.head.append(
    Object.assign(document.createElement('script'), { src: file, type: 'module', onerror }),
  );
  for (let failure = 0; failure < 5; failure += 1) fail(document.head.lastElementChild);

  const tried = [...document.querySelectorAll<HTMLScriptElement>('script[type=module]')].map(
    ({ src }) => src,
  );
  expect(tried).toEqual([file, file, file, 'https://localhost/cdn/quillon/a.js?v=1', file]);
  expect(onerror).toHaveBeenCalledOnce();
  expect(send.mock.calls).toEqual([
    ...[1, 2, 3, 4].map((attempt) => ['chunk-load-retry', { i: `try_${attempt}` }]),
    ['chunk-fallback-err', undefined],
    ['chunk-load-error-log', { rlog: 'chunk-load-error-log', rlog_message: { src: file } }],
  ]);
});

it('gives a plug-in its name again, by which the module loader knows it', async () => {
  const { require, define } = createModuleLoader(document);
  require.config({ paths: { plugin: file } });
  const onLoad = vi.fn();
  require(['plugin'], onLoad);
  fail(document.querySelector('script'));

  const retried = document.head.lastElementChild as HTMLScriptElement;
  const current = vi.spyOn(document, 'currentScript', 'get').mockReturnValue(retried);
  define([], () => 'the plug-in');
  current.mockRestore();
  retried.dispatchEvent(new Event('load'));
  await vi.waitFor(() => expect(onLoad).toHaveBeenCalledWith('the plug-in'));
});

it.each([
  [file, '1'],
  ['/cdn/cloud/a.css', '1'],
  ['/a.css', undefined],
  ['https://other.example/a.css', undefined],
])('the style sheet %s keeps its place', (href, attempt) => {
  document.head.innerHTML = `<link rel="stylesheet" href="${href}"><style></style>`;
  const [link, next] = [document.querySelector('link'), document.querySelector('style')];
  fail(link);
  expect([...document.head.children]).toEqual([link, next]);
  expect(link?.dataset.retryAttempt).toBe(attempt);
});

it('leaves a file that has left the page in the pause', () => {
  document.head.innerHTML = `<script src="${file}"></script>`;
  document.querySelector('script')?.dispatchEvent(new Event('error'));
  document.head.innerHTML = '';
  vi.runAllTimers();
  expect(document.head.children).toHaveLength(0);
});
