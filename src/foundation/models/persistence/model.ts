// biome-ignore-all lint/complexity/noThisInStatic: the operations of a class are inherited, `this` is the class asked.

import { createTurns } from '@/foundation/async';
import { markUnlogged } from '../../request/log/log-wrapping';
import { plexolog } from '../../request/log/plexolog';
import type { SourcePosition } from '../../request/log/source-position';
import { mailApiRequest } from '../../request/mail-api/mail-api';
import type { RequestRecord } from '../../request/request-record';
import { toPlain } from '../attributes/copy-default';
import { isLooselyEqual } from '../comparison/loosely-equal';
import { BaseModel, type ModelMembers, setUpClass } from '../model';
import { type Attributes, CORE, methodsOf, type SetOptions } from '../model-core';
import { KIND } from '../model-kind';
import type { Inherited } from '../objects/inherit';
import { List } from './list';
import { mergeUnsaved } from './merge-unsaved';
import type {
  FetchOptions,
  FindMethod,
  ModelMockDefinition,
  ModelRequest,
  ModelStorage,
  SendMethod,
} from './model-request';
import { fillUrlTemplate, type UrlTemplate } from './model-url';

/**
 * Eight names: four to call after a request went through and, with "before" in front, four to call
 * ahead of it.
 */
type TriggerName = `${'before' | ''}${'add' | 'update' | 'save' | 'remove'}`;
type ModelTask<M, R> = (model: M, meta: SourcePosition) => R | PromiseLike<R>;

/** One answer for tests: what must be asked, and what is answered. */
export interface ModelMockEntry extends Omit<ModelMockDefinition, 'url' | 'type' | 'data' | 'responseText'> {
  query?: Attributes;
  result?: unknown;
}

/**
 * Read from the prototype of a class through `settingsOf`, so a subclass that gives only some of
 * them inherits the others from `Model.prototype`.
 */
interface PersistenceSettings {
  request: ModelRequest;
  storage: ModelStorage | null;
  url: UrlTemplate;
  findUrl: UrlTemplate;
  findOneUrl: UrlTemplate;
  addUrl: UrlTemplate;
  saveUrl: UrlTemplate;
  removeUrl: UrlTemplate;
  /**
   * Called with the model as `this`. "beforeadd", "beforeupdate" and "beforesave" get the data
   * ahead of `prepareSendData`, "beforeremove" gets its result; what they alter in that object
   * goes out with the request.
   */
  triggers: Partial<Record<TriggerName, (this: Model, data: unknown) => void>>;
  alwaysSendAllAttributes: boolean;
  /** Turns the body of an answer into records. */
  parse: (body: unknown, answer: RequestRecord, method?: FindMethod) => unknown;
  prepareSendData: (method: SendMethod, data: Attributes) => Attributes;
}

/**
 * Shared by all model classes; the model object is the key, so the order of sending belongs to one
 * model and not to its class.
 */
const turns = createTurns<object>();

/** A model that is loaded from, saved to and removed from a server. */
export class Model extends BaseModel {
  static override extend(members: ModelMembers & Partial<PersistenceSettings>): typeof Model & Inherited {
    return super.extend(members) as typeof Model & Inherited;
  }

  /** The address for a method such as "save": that of the method itself, or the common one. */
  static url(method: string, data: object): string {
    const { prototype } = this;
    const template: unknown = Reflect.get(prototype, `${method}Url`);
    // An empty string counts as no address, hence `||`. With "/api/items/:id/save" as `saveUrl`,
    // "save" and `{ id: 7 }` give "/api/items/7/save"; "find" without a `findUrl` falls back to
    // `url`.
    return fillUrlTemplate((template as UrlTemplate) || settingsOf(prototype).url, data);
  }

  /** Asks the local store, then the server. `out` receives the revision of the answer. */
  static fetchData(
    query: Attributes = {},
    isSingle = false,
    isForced = false,
    out: { rev?: number } = {},
    { signal, headers, forceRequest }: FetchOptions = {},
  ): Promise<unknown> {
    const { className } = this.prototype;
    const { request, storage, parse } = settingsOf(this.prototype);
    const method: FindMethod = isSingle ? 'findOne' : 'find';

    // The query serves twice: it fills the placeholders of the address and travels whole as the
    // data of the request.
    const load = async (): Promise<unknown> => {
      const answer = await request.call(this.url(method, query), query, {
        type: 'GET',
        logger: `${className}.${method}`,
        dataType: 'json',
        signal,
        headers,
        force: forceRequest,
      });
      // Set only here, so after an answer from the local store the revision stays undefined.
      out.rev = answer.rev;
      const records = parse(answer.body, answer, method);
      // Not awaited: the records are returned whether or not the store takes them.
      keepLocally(className, () => storage?.save(method, query, records));
      return records;
    };
    // A store has to reject when it cannot answer. Whatever it resolves with, even undefined, is
    // taken as the result and the server is not asked.
    const loadLocally = async (): Promise<unknown> => {
      try {
        return await plexolog.call(`[[${className}.storage.${method}]]`, undefined, () =>
          storage?.[method](query),
        );
      } catch {
        return load();
      }
    };
    // A forced load passes over the store when reading, but still writes its records there.
    return markUnlogged(storage && !isForced ? loadLocally() : load());
  }

  /** The models that the query finds. */
  static find(query?: Attributes, options?: FetchOptions): ReturnType<List['fetch']> {
    return (new this.List() as unknown as List).fetch(query, options);
  }

  /** The model with an id, or the first that a query finds; a known one costs no request. */
  static async findOne(idOrQuery?: unknown): Promise<Model> {
    const { idAttr } = this.prototype;
    // An id of 5 becomes `{ id: 5 }` where `idAttr` is "id", and so does 0 in its turn. Undefined,
    // null and an empty string become an empty query, which has no id to look up.
    const isQuery = typeof idOrQuery === 'object' || idOrQuery === undefined || idOrQuery === '';
    const query = (isQuery ? idOrQuery || {} : { [idAttr]: idOrQuery }) as Attributes;
    const id = query[idAttr];
    const known = this.all.get(id) as Model | undefined;
    // Being listed is not enough: an expired model, or one that `isDataFully` refuses for this
    // query, is loaded again.
    if (known && !known[CORE].isExpired && methodsOf(known).isDataFully.call(known, query)) return known;

    const { findOneUrl, url } = settingsOf(this.prototype);
    // Without an address for a single model the whole list is loaded with an empty query, and
    // `pickRecord` searches it for the id.
    const isSingle = Boolean(findOneUrl || url);
    const out: { rev?: number } = {};
    const answer = await this.fetchData(isSingle ? query : {}, isSingle, false, out);
    const record = pickRecord(answer, idAttr, id, isSingle);
    if (!record) throw new Error('MODEL_NOT_FOUND');

    const model = this.all.getSafe(record) as Model;
    // Left set, this would send every later `findOne` for the model to the server again.
    model[CORE].isExpired = false;
    // Clean, because values that came from the server must not go back to it as changes with the
    // next save.
    methodsOf(model).set.call(model, record, { clean: true, sync: true, query, rev: out.rev });
    this.all.set(model, { rev: out.rev });
    return model;
  }

  /** Saves a new model with the values of the record. */
  static save(record: Attributes): Promise<Model> {
    const model = new this(record);
    // `sendChanges` returns without a request when nothing counts as changed, so the marks have to
    // be there before `save` is called.
    const { attributes, changed } = model[CORE];
    // All of it is unsaved, also when the record has an id already.
    for (const key of Object.keys(record)) changed[key] = attributes[key];
    return methodsOf(model).save.call(model);
  }

  /** Sets test answers: for each method one entry or several. */
  static mock(specification: Record<string, ModelMockEntry | readonly ModelMockEntry[]>): void {
    const { request, prepareSendData } = settingsOf(this.prototype);
    for (const [method, entries] of Object.entries(specification)) {
      for (const { query = {}, result, ...answer } of [entries].flat()) {
        // A new model is sent with all its attributes, defaults included, so the expected data is
        // built the same way. For "save" the query must name just what will be sent: the changed
        // values and the id.
        const data = method === 'add' ? (new this(query).toJSON() as Attributes) : query;
        request.mock({
          ...answer,
          url: this.url(method, query),
          type: getMockedType(method, Boolean(request.setup('emulateHTTP'))),
          data: isSendMethod(method) ? prepareSendData(method, data) : data,
          responseText: result,
        });
      }
    }
  }

  /** Runs the tasks of a model one after the other, whether they succeed or not. */
  queue<R>(task: ModelTask<this, R>): Promise<R> {
    // The check runs when the turn comes, not when the task is queued. A save that waits behind a
    // removal is therefore rejected once that has succeeded, and still runs if it failed.
    const run = async (): Promise<R> => {
      if (this[CORE].isRemoved) throw Object.assign(new Error('MODEL_REMOVED'), { model: this });
      return task(this, plexolog.meta);
    };
    return turns.take(this, run);
  }

  /**
   * Goes through `findOne`, so a model that is neither expired nor incomplete resolves without a
   * request. The id is put in last and wins over one in the query.
   */
  fetch(query?: Attributes): Promise<Model> {
    return classOf(this).findOne({ ...query, [this[KIND].idAttr]: this[CORE].id });
  }

  /** Sends what has changed, after the values given here were set. */
  save(key: string, value: unknown, options?: SetOptions | true): Promise<this>;
  save(record?: object, options?: SetOptions | true): Promise<this>;
  save(keyOrRecord?: string | object, second?: unknown, third?: SetOptions | true): Promise<this> {
    // The values are set at once, outside the queue; only sending waits. An earlier save that has
    // not yet had its turn may take them along, and this one then finds nothing changed and
    // resolves without a request.
    const { set, queue } = methodsOf(this);
    if (typeof keyOrRecord === 'string') set.call(this, { [keyOrRecord]: second }, third);
    else if (keyOrRecord) set.call(this, keyOrRecord, second as SetOptions | true | undefined);
    return queue.call(this, () => sendChanges(this)) as Promise<this>;
  }

  /**
   * When the request fails, the promise rejects and the model stays usable and in its lists.
   */
  remove(data?: Attributes): Promise<this> {
    return methodsOf(this).queue.call(this, () => sendRemoval(this, data)) as Promise<this>;
  }

  override destroy(): this {
    const { storage } = settingsOf(methodsOf(this));
    // Read before the model is destroyed, since the store is written to later. The flag keeps a
    // second call from asking the store again.
    const { id, isDestroyed } = this[CORE];
    if (!isDestroyed) keepLocally(this[KIND].className, () => storage?.remove(id));
    return super.destroy();
  }
}

/**
 * These objects are shared: adding to `triggers` in place would reach every class that gives none
 * of its own.
 */
const DEFAULT_SETTINGS: PersistenceSettings = {
  request: mailApiRequest,
  storage: null,
  url: '',
  findUrl: '',
  findOneUrl: '',
  addUrl: '',
  saveUrl: '',
  removeUrl: '',
  triggers: {},
  alwaysSendAllAttributes: false,
  parse: (body) => body,
  prepareSendData: (_method, data) => data,
};
Object.assign(Model.prototype, DEFAULT_SETTINGS);
setUpClass(Model, List);

/**
 * Runs as a task of the model's queue, so no other save or removal of the same model overlaps with
 * it. Attributes may still be set while the request is under way, which is why the changes are put
 * aside before sending and merged afterwards.
 */
async function sendChanges(model: Model): Promise<Model> {
  const core = model[CORE];
  const { className, idAttr, scheme } = model[KIND];
  const { request, storage, triggers, addUrl, alwaysSendAllAttributes, prepareSendData, parse } = settingsOf(
    methodsOf(model),
  );
  if (!methodsOf(model).hasChanged.call(model)) return model;

  // Kept for the end: the answer may bring an id, and the trigger called then must match the one
  // called before.
  const isNew = methodsOf(model).isNew.call(model);
  // A new model of a class without `addUrl` goes to the save address, yet its triggers remain
  // "beforeadd" and "add".
  const method: SendMethod = addUrl && isNew ? 'add' : 'save';
  const url = classOf(model).url(method, core.attributes);
  const data = toPlain(isNew || alwaysSendAllAttributes ? core.attributes : core.changed) as Attributes;
  const remembered = core.changed;
  triggers[isNew ? 'beforeadd' : 'beforeupdate']?.call(model, data);
  triggers.beforesave?.call(model, data);
  // Changes alone would not tell which model is meant. Set after the triggers, so that none of
  // them can drop or replace it.
  if (!isNew) data[idAttr] = core.id;
  const sent = prepareSendData(method, data);

  // An empty record collects what is changed from here on, apart from what is being sent.
  core.changed = {};
  // The store gets the model before the server has answered, and keeps it also when the request
  // fails.
  keepLocally(className, () => storage?.update(methodsOf(model).toJSON.call(model)));
  let answer: RequestRecord;
  try {
    answer = await request.call(url, sent, { type: 'POST', logger: `${className}.save` });
  } catch (error) {
    // Sent `{ title: 'b' }` and since then changed `{ title: 'c' }` leave `{ title: 'c' }`; a key
    // found in only one of them stays, so the next save sends both.
    core.changed = mergeUnsaved(remembered, core.changed, scheme);
    throw error;
  }
  const records = parse(answer.body, answer);
  if (records) {
    // What was changed while the request ran is newer than the answer, and goes out with the next one.
    const newer = Object.keys(core.changed).map((key) => [key, core.attributes[key]]);
    // Works by whole top-level keys: when one field of a nested record was changed meanwhile, the
    // model's entire record replaces that of the answer.
    const merged = { ...records, ...Object.fromEntries(newer) };
    methodsOf(model).set.call(model, merged, { clean: true, sync: true });
  }
  classOf(model).all.set(model);
  methodsOf(model).trigger.call(model, 'sync', model);
  triggers[isNew ? 'add' : 'update']?.call(model, sent);
  triggers.save?.call(model, sent);
  return model;
}

async function sendRemoval(model: Model, given: Attributes = {}): Promise<Model> {
  const { className, idAttr } = model[KIND];
  const { request, triggers, prepareSendData } = settingsOf(methodsOf(model));
  // The id comes last, so the given data cannot point the removal at another model.
  const data = prepareSendData('remove', { ...given, [idAttr]: model[CORE].id });
  triggers.beforeremove?.call(model, data);
  await request.call(classOf(model).url('remove', model), data, {
    type: 'DELETE',
    logger: `${className}.remove`,
  });

  // Set only after the server agreed, and before listeners run: a save that one of them starts is
  // rejected in its turn.
  model[CORE].isRemoved = true;
  methodsOf(model).trigger.call(model, { type: 'remove', model }, model);
  methodsOf(model).destroy.call(model);
  triggers.remove?.call(model, data);
  return model;
}

/** The local store only saves requests: what it cannot do is logged and hinders nobody. */
function keepLocally(className: string, write: () => unknown): void {
  const report = (error: unknown) => plexolog.add(`${className}.storage:fail`, error);
  // Starting from a resolved promise turns an error thrown by `write` into a rejection too, so
  // both kinds end in the log.
  Promise.resolve().then(write).catch(report);
}

function settingsOf(prototype: Model): PersistenceSettings {
  return prototype as unknown as PersistenceSettings;
}

/**
 * Asks the prototype, so the address, list and lookups are those of the subclass that made the
 * model.
 */
function classOf(model: Model): typeof Model {
  return Object.getPrototypeOf(model).constructor;
}

function pickRecord(answer: unknown, idAttr: string, id: unknown, isSingle: boolean): object | undefined {
  const hasId = id !== undefined && id !== null;
  const records = Array.isArray(answer) ? answer : [answer];
  // The only record of a single answer is taken without comparing ids. In a list, id 5 also finds
  // "5", and `Object` lets the search pass over null entries.
  const record: unknown =
    hasId && !isSingle
      ? records.find((entry) => isLooselyEqual(Reflect.get(Object(entry), idAttr), id))
      : records[0];
  // A null body ends here as undefined, which `findOne` reports as not found.
  return typeof record === 'object' && record !== null ? record : undefined;
}

function isSendMethod(method: string): method is SendMethod {
  return method === 'add' || method === 'save' || method === 'remove';
}

function getMockedType(method: string, isHttpEmulated: boolean): string {
  if (method.startsWith('find')) return 'GET';
  // Has to agree with the type that the request goes out with: "remove" gives DELETE, or POST
  // where HTTP methods are emulated.
  return method.includes('remove') && !isHttpEmulated ? 'DELETE' : 'POST';
}
