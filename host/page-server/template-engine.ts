import { readFileSync } from 'node:fs';
import { createContext, runInContext } from 'node:vm';

export type Variables = Record<string, unknown>;

/** Takes the variables of one request and gives the text of its answer. Throws what the script throws. */
export type TemplateEngine = (variables: Variables) => string;

function read(variables: Variables, name: string, defaultValue: unknown): unknown {
  return Object.hasOwn(variables, name) ? variables[name] : defaultValue;
}

const primitives = {
  __get: read,
  __slot: (variables: Variables, id: number, defaultValue: unknown) =>
    read(variables, `SLOT_${id}`, defaultValue),
  __getvars: (variables: Variables) => variables,
  __sv: (variables: Variables, changes: Variables) => void Object.assign(variables, changes),
};

/** A bare script runtime around the page server's bundle: no modules, no document, no console. */
export function loadTemplateEngine(scriptFile: string): TemplateEngine {
  const runtime = createContext({
    ...primitives,
    URL,
    URLSearchParams,
    TextEncoder,
    setTimeout,
    queueMicrotask,
  });
  runInContext('delete globalThis.console', runtime);
  runInContext(readFileSync(scriptFile, 'utf8'), runtime, { filename: 'page-server.js' });
  return runtime.parvo;
}
