import { hasKey } from '@/foundation/guards';
import type { Route } from '../../framework/routes';
import {
  element,
  htmlDocument,
  lines,
  parvoHtmlEncode,
  renderContentType,
  renderJsonElement,
  renderTitle,
} from '../../templates';
import { env, isParvoEnv, type ParvoIncomingMessage } from '../context';
import { type BundlesInfo, filterEntries } from '../render';

const excerptLines = 20;

function pre(text: string, color?: string): string {
  return element('pre', { style: color && `color: ${color}` }, parvoHtmlEncode(text));
}

const toJson = (value: unknown) => JSON.stringify(value, null, 2);

function getStack(error: unknown): string {
  return String((hasKey(error, 'stack') && error.stack) || error);
}

interface InternalError {
  controllerName: string;
  error: unknown;
  logs: unknown[];
  /** The text of the server's bundle. */
  source: string;
}

/** For developers: never on a production server. */
export function renderInternalError({ controllerName, error, logs, source }: InternalError): string {
  const stack = getStack(error);
  const lineNumber = Number(/ at .*?:(\d+)/.exec(stack)?.[1] ?? -1);
  return [
    element('h1', {}, `🛑 Internal Error (${parvoHtmlEncode(controllerName)})`),
    pre(stack, 'red'),
    pre(toJson(logs), 'magenta'),
    lineNumber < 0 ? pre(source) : element('pre', {}, renderExcerpt(source, lineNumber)),
  ].join('<hr/>');
}

function renderExcerpt(source: string, lineNumber: number): string {
  const skipped = Math.max(0, lineNumber - excerptLines);
  const highlight = (line: string) => element('div', { style: 'color: #fff; background: #c00' }, line);
  return source
    .split('\n')
    .slice(skipped, lineNumber + excerptLines)
    .map(parvoHtmlEncode)
    .map((line, index) => (skipped + index + 1 === lineNumber ? highlight(line) : line))
    .join('\n');
}

/** In place of a page that could not be drawn; never on a production server. */
export function renderFallbackDocument(error: unknown, bundles: BundlesInfo | undefined): string {
  const { scripts } = filterEntries(bundles?.entries?.app ?? []);
  return htmlDocument({
    attributes: { lang: 'ru' },
    head: lines(renderContentType(), renderTitle('Korvalo')),
    body: lines(
      element('div', { id: '__APP__' }, element('h1', {}, 'Internal Oops ☠️') + pre(getStack(error), 'red')),
      renderJsonElement('__SSR_DATA__', null),
      ...scripts.map((src) => element('script', { type: 'module', src })),
    ),
  });
}

export function renderNotFound(
  { url, method, headers }: ParvoIncomingMessage,
  routes: Route<unknown>[],
): string {
  const heading = '<h2>PARVO NEXT: 404</h2>\n';
  const { mode, serverType } = env;
  if (serverType === 'production') return heading;
  const table = routes.map(({ pattern, priority, matcher: { regexp, params } }) => ({
    pattern,
    priority,
    matcher: { regexp: String(regexp), params },
  }));
  const section = (title: string, value: unknown) => `<h4>${title}</h4>\n${pre(toJson(value))}`;
  return (
    heading +
    section('Env', { mode, serverType, isParvoEnv: isParvoEnv() }) +
    section('Request', { url, method, headers }) +
    section('Routes', table)
  );
}
