import { CORE, isModel, type ListedModel, methodsOf } from '../model-core';

/** Finds the models of a list by client id, by id and by the attributes that were declared unique. */
export class ListLookup<M extends ListedModel> {
  private readonly byCid = new Map<string, M>();
  /** Keys are texts, so that the number 5 finds what the server calls "5". */
  private readonly byKey = new Map<string, M>();

  constructor(
    private readonly idAttribute: string,
    /** Asked each time: an index may be declared when there are lists already. */
    private readonly indexed: { readonly uniqueIndexes: readonly string[] },
  ) {}

  has(model: M): boolean {
    return this.byCid.has(model[CORE].cid);
  }

  /** The key is a model, a record with an id, an id or a client id. */
  find(key: unknown): M | undefined {
    if (key === null || key === undefined) return undefined;
    if (isModel(key)) return this.byCid.get(key[CORE].cid) ?? this.findByKey(key[CORE].id);
    if (typeof key !== 'object') return this.findByKey(key) ?? this.byCid.get(String(key));
    const record = key as Record<string, unknown>;
    return this.byCid.get(String(record.cid)) ?? this.findByKey(record[this.idAttribute]);
  }

  add(model: M): void {
    this.byCid.set(model[CORE].cid, model);
    this.enterId(model);
    for (const attribute of this.indexed.uniqueIndexes)
      this.enter(methodsOf(model).get.call(model, attribute), model);
  }

  /** A model may have received its id after it was added. */
  enterId(model: M): void {
    this.enter(model[CORE].id, model);
  }

  remove(model: M): void {
    this.byCid.delete(model[CORE].cid);
    this.leave(model[CORE].id, model);
    for (const attribute of this.indexed.uniqueIndexes)
      this.leave(methodsOf(model).get.call(model, attribute), model);
  }

  private findByKey(key: unknown): M | undefined {
    const model = key === null || key === undefined ? undefined : this.byKey.get(String(key));
    // The entry under an id that a model had before outlives its removal.
    return model && this.has(model) ? model : undefined;
  }

  private enter(key: unknown, model: M): void {
    if (key !== null && key !== undefined) this.byKey.set(String(key), model);
  }

  private leave(key: unknown, model: M): void {
    // A later model with the same value has taken the entry over.
    if (this.byKey.get(String(key)) === model) this.byKey.delete(String(key));
  }
}
