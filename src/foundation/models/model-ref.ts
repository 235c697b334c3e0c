import type { ModelFactory, ModelRecord } from './model-factory';

interface ModelRefOptions<T extends object> {
  /** Its result is written in place of the value. */
  set?(value: Partial<T>, model: ModelRecord<T> | undefined): Partial<T>;
}

/**
 * Makes properties that hold plain data until somebody reads them as a model.
 * @public
 */
export class ModelRef<T extends object> {
  constructor(
    private readonly factory: ModelFactory<T>,
    private readonly options: ModelRefOptions<T> = {},
  ) {}

  create(data: Partial<T> = {}): PropertyDescriptor {
    const { factory, options } = this;
    let record = data;
    let model: ModelRecord<T> | undefined;
    return {
      enumerable: true,
      configurable: false,
      get() {
        model ??= factory.map(record);
        return model;
      },
      set(value: Partial<T>) {
        const accepted = options.set ? options.set(value, model) : value;
        if (model) factory.update(model, () => accepted);
        else record = { ...record, ...accepted };
      },
    };
  }
}

/** The same for a list of models. */
export class ModelArrayRef<T extends object> {
  constructor(private readonly factory: ModelFactory<T>) {}

  create(data: readonly Partial<T>[] = []): PropertyDescriptor {
    const { factory } = this;
    const models: ModelRecord<T>[] = [];
    let isMapped = false;
    function mapAll(records: readonly Partial<T>[]): void {
      isMapped = true;
      // In place: the given list may be the very one that was read here.
      records.forEach((record, position) => {
        models[position] = factory.map(record);
      });
      models.length = records.length;
    }
    return {
      enumerable: true,
      configurable: false,
      get() {
        if (!isMapped) mapAll(data);
        return models;
      },
      set: mapAll,
    };
  }
}
