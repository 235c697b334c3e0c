import { toText } from './accessors';
import { getParvoContext } from './parvo-context';

/* Short ways to the variables of the request in hand. */

export const is = (name: string) => getParvoContext().is(name);

/** Any text counts, even "0"; a flag or a number that the engine keeps as such counts as what it is. */
export const isSet = (name: string) => Boolean(getParvoContext().getUnsafe(name));

/** HTML-encoded. */
export const get = (name: string) => toText(getParvoContext().get(name));

export const getUnsafe = (name: string) => toText(getParvoContext().getUnsafe(name));

export const getUnsafeQueryParam = (name: string) => getParvoContext().getUnsafeQueryParam(name);

export const getSlot = (id: number, defaultValue = '') => getParvoContext().getSlot(id, defaultValue) ?? '';

export const getAllVars = () => getParvoContext().getAllVars();

export const setVars = (vars: Record<string, unknown>) => getParvoContext().setVars(vars);
