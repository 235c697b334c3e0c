import { noop } from '@/foundation/functions';
import { type ListedClass, type ListOptions, ModelList } from '../lists/list';
import type { BaseModel } from '../model';
import { type Attributes, methodsOf } from '../model-core';
import type { FetchOptions, ModelRequest } from './model-request';

/** The models of such a list can be stored. */
interface StoredModel extends BaseModel {
  readonly request: ModelRequest;
  save(...args: unknown[]): Promise<unknown>;
  remove(options?: Attributes): Promise<unknown>;
}

interface StoredClass extends ListedClass<BaseModel> {
  fetchData(
    query: Attributes | undefined,
    isSingle: boolean,
    isForced: boolean | undefined,
    out: { rev?: number },
    options: object,
  ): Promise<unknown>;
}

export interface ListFetchOptions extends ListOptions, FetchOptions {
  /** Asks the server also when a local store could answer. */
  force?: boolean;
}

/** A list that loads and saves its models through their class. */
export class List extends ModelList<BaseModel> {
  declare readonly Model: StoredClass;

  /** Loads what the query finds into the list; the promise carries the list meanwhile. */
  fetch(query?: Attributes, options: ListFetchOptions = {}): Promise<this> & { list: List } {
    return Object.assign(this.load(query, options), { list: this });
  }

  /** Saves every model; the requests travel together. */
  save(...args: unknown[]): Promise<unknown> {
    return this.inBatch(({ save }, model) => save.apply(model, args));
  }

  /** Removes every model from the server. */
  drop(options?: Attributes): Promise<unknown> {
    return this.inBatch(({ remove }, model) => remove.call(model, options));
  }

  private async load(query: Attributes | undefined, options: ListFetchOptions): Promise<this> {
    const out: { rev?: number } = {};
    try {
      const records = (await this.Model.fetchData(query, false, options.force, out, options)) as object;
      // Clean: what another device changed would otherwise be sent back with the next save.
      const listOptions = { clean: true, ...options, rev: out.rev };
      if (!this.local) this.Model.all.set(records, { clean: true, rev: out.rev });
      if (options.reset) this.reset(records, listOptions);
      else this.set(records, listOptions);
    } catch (error) {
      this.emit('error', [error]);
      throw error;
    }
    return this;
  }

  private inBatch(send: (methods: StoredModel, model: StoredModel) => Promise<unknown>): Promise<unknown> {
    const { request } = this.Model.prototype as StoredModel;
    return request.batch(() => {
      const sent = Promise.all(
        this.toArray().map((model) => send(methodsOf(model) as StoredModel, model as StoredModel)),
      );
      // The batch may fail first, and nobody would wait for these any more.
      sent.catch(noop);
      return sent;
    });
  }
}
