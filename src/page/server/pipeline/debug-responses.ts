import { tryOr } from '@/foundation/functions';
import { isFunction } from '@/foundation/guards';
import { env, getAllVars, getParvoContext, isParvoEnv, parvoConsole } from '../context';

const expression = /ctx\.([a-z]+)(?:\(["']?(.*?)["']?\))?/gi;

const isTestServer = () => isParvoEnv() && env.serverType === 'test';

/** What a test server tells of the request instead of routing it. */
export function getParvoDebugResponse(url: string): { result: unknown } | null {
  if (!isTestServer()) return null;
  const [path = '', ...queries] = url.split('?');
  if (path.endsWith('/100500') || path.endsWith('/showvars')) return { result: getAllVars() };
  return path.endsWith('/parvo-query.json') ? { result: runContextQuery(queries.pop() ?? '') } : null;
}

/** What a test server tells instead of a page that it has drawn: with the slots that were read for it. */
export function getParvoDevVarsResponse(url: string): { vars: unknown; slots: unknown } | null {
  if (!isTestServer()) return null;
  const query = new URLSearchParams(url.split('?')[1]);
  parvoConsole.log?.('parvo dev vars', { isParvoEnv: isParvoEnv(), serverType: env.serverType, url });
  parvoConsole.log?.('search params entries', JSON.stringify([...query]));
  parvoConsole.log?.('showvars', query.get('showvars'));
  if (query.get('showvars') !== '100500') return null;
  return { vars: getAllVars(), slots: getParvoContext().getSavedSlots() };
}

/** Works out expressions such as "ctx.get('HOST')". */
function runContextQuery(text: string) {
  const query = tryOr(() => decodeURIComponent(text), text);
  const context = { vars: getAllVars() };
  const answers = [...query.matchAll(expression)].map(
    ([written, name = '', args]) =>
      [written, ask(name, args ? args.split(/["']?\s*,\s*["']?/) : [])] as const,
  );
  const status = answers.some(([, answer]) => 'value' in answer) ? 'ok' : 'initial';
  return { query, status: query ? status : 'empty query', result: Object.fromEntries(answers), context };
}

function ask(name: string, args: string[]): object {
  const context = getParvoContext();
  if (!(name in context)) return { error: `Unkonwn "${name}" method` };
  try {
    const member: unknown = Reflect.get(context, name);
    return { value: isFunction(member) ? Reflect.apply(member, context, args) : member };
  } catch (error) {
    return { exists: true, error: String(error) };
  }
}
