import { getPageGlobal } from '@/foundation/page';
import {
  type ContextData,
  capturedEntries,
  env,
  logError,
  ParvoIncomingMessage,
  ParvoServerResponse,
  parvoConsole,
  setParvoContextData,
} from '../context';
import { renderInternalError } from './error-pages';
import type { Middleware } from './middleware';

/** Modules that the page shares with the server touch these. */
const missingGlobals = { document: {}, console: parvoConsole, navigator: {}, require: () => ({}) };

/** Defines the global function by which the engine asks for the text of an answer. */
export function setParvoController(name: string, handler: Middleware): void {
  Reflect.set(globalThis, name, (data: ContextData): string => {
    for (const [global, standIn] of Object.entries(missingGlobals)) {
      if (getPageGlobal(global) === undefined) Reflect.set(globalThis, global, standIn);
    }
    capturedEntries.length = 0;
    try {
      return handleRequest(handler, data);
    } catch (error) {
      logError('[PARVO NEXT] Template execute failed:', error);
      if (env.serverType === 'production') throw error;
      return explainFailure(name, error);
    }
  });
}

export function handleRequest(handler: Middleware, data: ContextData): string {
  const response = new ParvoServerResponse();
  handler(new ParvoIncomingMessage(setParvoContextData(data)), response, undefined, capturedEntries);
  return response.value;
}

function explainFailure(controllerName: string, error: unknown): string {
  try {
    // The build wraps the bundle in a function of this name, whose text has the lines that a stack counts.
    const source = String(getPageGlobal('__PARVO_NEXT_BUNDLE__') ?? '');
    return renderInternalError({ controllerName, error, logs: capturedEntries, source });
  } catch (failure) {
    logError('[PARVO NEXT] Generate Internal Error failed:', failure);
    return `[PARVO NEXT] Template: ${controllerName}`;
  }
}
