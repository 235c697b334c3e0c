import { isPlainObject } from '@/foundation/guards';
import { getPageGlobal } from '@/foundation/page';
import {
  parvoGet,
  parvoGetHeader,
  parvoGetQueryParam,
  parvoGetSlot,
  parvoGetVars,
  parvoSetVars,
} from './accessors';
import type { ContextData } from './engine';
import { getStructureArray, type StructureArrayConfig } from './structure-array';

const onValues: readonly unknown[] = [1, '1', true, 'true'];

/** The request in hand. The engine serves one at a time, so a runtime has one context and changes its data. */
export class ParvoContext {
  /** What was read of the slots, for the debug answers of a development server. */
  savedSlots: Record<number, string> = {};

  constructor(public data: ContextData = {}) {}

  setData(data: ContextData): this {
    this.data = data;
    // A slot may hold what is meant for one user alone.
    this.savedSlots = {};
    return this;
  }

  get mode(): 'development' | 'production' {
    return this.is('TestServer') || this.is('IsLocalServer') ? 'development' : 'production';
  }

  get saveVarsForExternalUse(): boolean {
    return this.mode === 'development';
  }

  is = (name: string): boolean => onValues.includes(this.getUnsafe(name));

  get = (name: string, defaultValue?: unknown) => parvoGet(this.data, name, defaultValue);

  getUnsafe = (name: string, defaultValue?: unknown) => parvoGet(this.data, name, defaultValue, true);

  getAllVars = (): unknown =>
    this.is('IsLocalServer') ? this.data : (this.get('ALLVARS') ?? parvoGetVars(this.data));

  setVars = (vars: ContextData) => parvoSetVars(this.data, vars);

  hasQueryParam = (name: string) => this.getUnsafeQueryParam(name) !== undefined;

  getQueryParam = (name: string, defaultValue?: string) => parvoGetQueryParam(this.data, name, defaultValue);

  getUnsafeQueryParam = (name: string, defaultValue?: string) =>
    parvoGetQueryParam(this.data, name, defaultValue, true);

  getHeader = (name: string, defaultValue?: string) => parvoGetHeader(this.data, name, defaultValue);

  getUnsafeHeader = (name: string, defaultValue?: string) =>
    parvoGetHeader(this.data, name, defaultValue, true);

  getSlot = (id: number, defaultValue?: string): string | undefined => {
    const content = parvoGetSlot(this.data, id, defaultValue);
    if (this.saveVarsForExternalUse && content && content !== defaultValue) this.savedSlots[id] = content;
    return content;
  };

  getSavedSlots = () => this.savedSlots;

  getStructureArray = <Raw extends object, Item = Raw>(config: StructureArrayConfig<Raw, Item>) =>
    getStructureArray(this.data, config);

  getCtxDataUnsafe = () => this.data;
}

let context: ParvoContext | undefined;

export function getParvoContext(): ParvoContext {
  if (context) return context;
  const data = getPageGlobal('__PARVO_CONTEXT_DATA__');
  context = new ParvoContext(isPlainObject(data) ? data : {});
  return context;
}

export function setParvoContextData(data: ContextData): ParvoContext {
  return getParvoContext().setData(data);
}
