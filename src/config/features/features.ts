/*
 * Holds named flags and settings in one store: imports and `extend` write entries, and typed
 * getters parse them on demand. Reading and writing by name both go through `getKey`, so callers
 * use the plain name even where a salt is in use. Getters first check that the entry is available,
 * which follows its dependencies, and then give the raw value or the default to a parser. An
 * accepted import ends in `afterImport`, which tells the subscribers; `extend`, `importFromString`
 * and `clearAll` on their own do not.
 */
import { getOrCreate } from '@/foundation/functions';
import type { FeatureEntry } from './feature-entry';
import { parseFlagList } from './flag-list';
import { sortGroups } from './sort-groups';
import { isSource, Source } from './source';
import { compileTemplate, type Template, type TemplateValues, type VariableDescriptors } from './template';
import {
  createEnumParser,
  type ParseFailure,
  parseBoolean,
  parseDecimal,
  parseDuration,
  parseInteger,
  parseJson,
  parseRegExp,
  parseString,
  parseUrlString,
  type ValueParser,
} from './value-parsers';

export interface UrlConfig {
  /** Variables that address templates may use. */
  vars?: TemplateValues;
}

export interface FeaturesConfig {
  onParseFail: (error: unknown, name: string) => void;
}

export type FeaturePredicate = (entry: FeatureEntry, name: string) => unknown;

type FeatureList = Record<string, FeatureEntry>;

/**
 * Shared by all stores. A name keeps its salt for as long as the module lives, otherwise an entry
 * could not be found again.
 */
const salts = new Map<string, string>();

function getSalt(name: string): string {
  return getOrCreate(salts, name, () => `-${Math.random().toString(36).slice(2, 7)}`);
}

// Names come from outside, and "constructor" or "__proto__" must not find anything.
function createList(): FeatureList {
  return Object.create(null);
}

/**
 * Accepts arrays and records whose keys run "0", "1" and so on without a gap: { 0: 'a', 1: 'b' }
 * gives ['a', 'b'], { a: 'b' } gives null, and an empty object gives an empty list.
 */
function readListItems(value: object): unknown[] | null {
  const isList = Object.keys(value).every((key, index) => key === String(index));
  return isList ? Object.values(value) : null;
}

/**
 * Flags and settings by name. Each import replaces the values of the names it holds; the typed getters parse
 * a value at every call and fall back to the caller's default.
 */
export class Features {
  list = createList();
  featuresToSalt: readonly string[] = [];
  filters: Record<string, FeaturePredicate> = {};
  updateId = 0;
  urlConfig: UrlConfig = {};
  urlConfigDescriptors: VariableDescriptors = {};
  updateCallbacks: (() => void)[] = [];
  configData: FeaturesConfig = {
    onParseFail: (error) => {
      // Nobody handles failures yet: let the window's error hook see it, not the caller.
      setTimeout(() => {
        throw error;
      }, 1);
    },
  };

  readonly String = parseString;
  readonly URLString = parseUrlString;
  readonly Int = parseInteger;
  readonly Float = parseDecimal;
  readonly Boolean = parseBoolean;
  readonly Duration = parseDuration;
  readonly JSON = parseJson;
  readonly Enum = createEnumParser;

  /**
   * A record switches on every name it holds, even with the value false; `has` decides later what
   * that false means. Null data changes no entry but still counts as an update.
   */
  import = (data: string | Readonly<Record<string, unknown>> | null | undefined, source: Source): void => {
    if (!isSource(source)) {
      // biome-ignore lint/suspicious/noConsole: a mistake of whoever calls, made before any logger runs.
      console.error(`Source ${source} not supported`);
      return;
    }
    if (typeof data === 'string') {
      this.importFromString(data, source);
    } else if (data) {
      for (const [name, value] of Object.entries(data)) {
        const sources = this.getSource(name) ?? [];
        sources.unshift(source);
        this.extend({ [name]: { name, state: true, data: value, source: sources } });
      }
    }
    this.afterImport();
  };

  importFromString = (text: string, source: Source): void => {
    for (const { written, name, isOn, value } of parseFlagList(text)) {
      const entry = this.get(name);
      if (entry) {
        entry.data = value;
        // Only text imports add to this history; `data` holds just the latest value.
        entry.dataArray = [...(entry.dataArray ?? []), value];
        entry.state = isOn;
        entry.source.unshift(source);
      } else {
        this.list[this.getKey(name)] = {
          name: written,
          state: isOn,
          data: value,
          dataArray: [value],
          source: [source],
        };
      }
    }
  };

  extend = (
    entries: Readonly<Record<string, Partial<FeatureEntry>>>,
    callback?: (entry: FeatureEntry, name: string, source: Source[]) => void,
  ): void => {
    for (const [name, patch] of Object.entries(entries)) {
      const key = this.getKey(name);
      // An existing entry is changed in place, so its `menu` and `depends` survive a later import
      // and whoever holds the entry sees the new value. A new entry starts switched off.
      const entry = Object.assign(
        this.list[key] ?? { state: false, data: null, source: [] },
        { name },
        patch,
      );
      this.list[key] = entry;
      callback?.(entry, name, entry.source);
    }
  };

  afterImport(): void {
    // Raised before the callbacks run, so they already read the new number.
    this.updateId += 1;
    for (const callback of this.updateCallbacks) callback();
  }

  onUpdate(callback: () => void): () => void {
    // The array is replaced, not changed, so a callback that subscribes or unsubscribes does not
    // disturb the round in `afterImport` that is calling it.
    this.updateCallbacks = [...this.updateCallbacks, callback];
    return () => {
      this.updateCallbacks = this.updateCallbacks.filter((other) => other !== callback);
    };
  }

  get = (name: string): FeatureEntry | undefined => this.list[this.getKey(name)];

  getSource = (name: string): Source[] | undefined => this.get(name)?.source;

  /** In the strict sense an entry that is switched off is available only with a `menu`. */
  isAvailable = (name: string, strict = false): boolean => {
    const entry = this.get(name);
    if (!entry) return false;
    const depends = [...(entry.depends ?? [])].reverse();
    // Dependencies are checked in the strict sense and through their own dependencies, so names
    // must not depend on each other in a circle: the recursion would not end.
    if (!depends.every((other) => this.isAvailable(other, true))) return false;
    return !strict || entry.state || Boolean(entry.menu);
  };

  /** Present and on. The remote configuration and the administration also switch off by the value false. */
  has = (name: string): boolean => {
    const entry = this.get(name);
    if (!entry || !this.isAvailable(name, true)) return false;
    // Any past import from these sources counts, not just the latest one. Only the boolean false
    // switches off; the text "false" does not.
    const mayBeFalse = entry.source.includes(Source.Ostrel) || entry.source.includes(Source.BraldenAdmin);
    return !(mayBeFalse && entry.data === false);
  };

  clearAll = (): void => {
    this.list = createList();
  };

  setFeaturesToSalt = (names: readonly string[]): void => {
    // Set the names before importing them: an entry already stored under its plain name is not
    // found once the lookup adds a salt.
    this.featuresToSalt = names;
  };

  setURLConfig = (config: UrlConfig): void => {
    this.urlConfig = config;
    if (!config.vars) return;
    // Shared variables are inserted as plain text, so a host or a path in them is not URI-encoded.
    this.urlConfigDescriptors = Object.fromEntries(
      Object.keys(config.vars).map((name) => [name, parseString]),
    );
  };

  config = (data: FeaturesConfig): void => {
    this.configData = data;
  };

  filter = (predicate?: FeaturePredicate | string, thisArg?: unknown): FeatureEntry[] => {
    // A string picks a registered filter, and an unknown one matches nothing; without a predicate
    // every entry passes.
    const test = typeof predicate === 'string' ? (this.filters[predicate] ?? (() => false)) : predicate;
    return Object.entries(this.list)
      .filter(([name, entry]) => !test || test.call(thisArg, entry, name))
      .map(([, entry]) => entry);
  };

  sortGroups = sortGroups;

  use = (name: string, ...args: unknown[]): boolean => {
    const entry = this.get(name);
    // The result tells whether the entry's function ran.
    if (!entry?.use || !this.has(name)) return false;
    entry.use.call(entry, entry, ...args);
    return true;
  };

  getAs = <T>(parser: ValueParser<T>, name: string, defaultValue?: unknown): T => {
    if (!this.isAvailable(name, true)) return parser(defaultValue);
    const onFail = this.createFailureHandler(name);
    // Only null and undefined from the parser lead to the default; a parsed false, 0 or empty text
    // is kept.
    return parser(this.get(name)?.data, null, onFail) ?? parser(defaultValue, null, onFail);
  };

  getAsString = (name: string, defaultValue?: string): string => this.getAs(parseString, name, defaultValue);

  getAsBoolean = (name: string, defaultValue = false): boolean =>
    this.getAs(parseBoolean, name, defaultValue);

  getAsInt = (name: string, defaultValue = Number.NaN): number =>
    this.getAs(parseInteger, name, defaultValue);

  getAsFloat = (name: string, defaultValue = Number.NaN): number =>
    this.getAs(parseDecimal, name, defaultValue);

  /** Seconds. */
  getAsDuration = (name: string, defaultValue?: string | number): number =>
    this.getAs(parseDuration, name, defaultValue);

  /**
   * Fields are initialized in order, so this alias has to stay below `getAsDuration`.
   */
  getDuration = this.getAsDuration;

  /** The record is taken as the configuration gives it: its fields are not checked against the type. */
  getAsJSON = <T>(name: string, defaultValue: T): T => this.getAs(parseJson, name, defaultValue) as T;

  /**
   * The merge is shallow: { a: 1 } over { a: 0, b: 2 } gives { a: 1, b: 2 }, but a nested object
   * replaces its default whole.
   */
  getAsJSONWithDefaults = <T extends object>(name: string, defaults: T): T => ({
    ...defaults,
    ...this.getAsJSON<Partial<T>>(name, {}),
  });

  /** Null when neither the value nor the default is allowed. */
  getAsEnum = <T extends string>(
    name: string,
    allowed: readonly T[] | ValueParser<T | null>,
    defaultValue?: T,
  ): T | null => {
    const parser =
      typeof allowed === 'function' ? allowed : createEnumParser(Array.isArray(allowed) ? allowed : []);
    return this.getAs(parser, name, defaultValue);
  };

  getAsRegExp = (name: string, defaultValue?: RegExp | string): RegExp | null =>
    this.getAs(parseRegExp, name, defaultValue);

  getAsArray = <T = string>(name: string, defaultValue: readonly T[] = [], separator = ','): readonly T[] => {
    if (!this.has(name)) return defaultValue;
    const data = this.get(name)?.data ?? [];
    // A null value becomes an empty list, while a record that is not a list gives the default.
    // Empty text is split below into one empty element.
    if (typeof data === 'object') return (readListItems(data) as T[] | null) ?? defaultValue;
    return String(data).split(typeof separator === 'string' ? separator : ',') as T[];
  };

  /** One parser reads every element; a list of parsers reads a tuple of as many elements. */
  getAsTypedArray = <T>(
    name: string,
    parsers: ValueParser<T> | readonly ValueParser<T>[],
    defaultValue: readonly T[] = [],
    separator?: string,
  ): readonly T[] => {
    if (!this.has(name)) return defaultValue;
    const items = this.getAsArray<unknown>(name, [], separator);
    // The wrapper keeps the index that `map` passes from reaching the parser as its second
    // argument.
    if (typeof parsers === 'function') return items.map((item) => parsers(item));
    return parsers.map((parser, index) => parser(items[index]));
  };

  getAsTemplate = (name: string, descriptors: VariableDescriptors, defaultValue = ''): Template =>
    this.compile(name, descriptors, defaultValue, defaultValue);

  getAsURLTemplate = (
    name: string,
    descriptors: VariableDescriptors,
    defaultValue = '',
    fallback = defaultValue,
  ): Template => {
    const template = this.compile(
      name,
      { ...this.urlConfigDescriptors, ...descriptors },
      defaultValue,
      fallback,
    );
    // Shared variables are read at each call, so a later `setURLConfig` changes their values in
    // templates already made; the descriptors stay as they were at compilation. The caller's
    // values win over shared ones.
    return (values) => template({ ...this.urlConfig.vars, ...values });
  };

  getAsURL = (name: string, defaultValue = ''): string => this.getAsURLTemplate(name, {}, defaultValue)();

  private getKey(name: string): string {
    return this.featuresToSalt.includes(name) ? name + getSalt(name) : name;
  }

  private createFailureHandler(name: string): ParseFailure {
    // The handler is looked up when a failure happens, so one set later by `config` is used too.
    return (error) => this.configData.onParseFail(error, name);
  }

  private compile(
    name: string,
    descriptors: VariableDescriptors,
    defaultValue: string,
    fallback: string,
  ): Template {
    const source = this.isAvailable(name, true) ? parseString(this.get(name)?.data) : defaultValue;
    try {
      return compileTemplate(source, descriptors);
    } catch (error) {
      this.createFailureHandler(name)(error);
      // The fallback is returned as written, with its placeholders unfilled.
      return () => fallback;
    }
  }
}

/** The page's flags. */
export const features = new Features();
