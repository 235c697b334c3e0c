import { isFunction, isPromiseLike } from '@/foundation/guards';

/** A setting of a layer: known, still on its way, or asked for each time. */
export type LayerSetting<T> = T | PromiseLike<T> | (() => T | PromiseLike<T>);

/** Reads one setting, at once where that is possible. */
export class LayerSettingReader<T> {
  /** The value of a promise, once it is in. */
  private arrived: { value: T } | undefined;

  constructor(private readonly setting: LayerSetting<T>) {}

  /** Nothing while the value is on its way. */
  peek(): T | undefined {
    if (this.arrived) return this.arrived.value;
    const value = this.ask();
    return isPromiseLike(value) ? undefined : value;
  }

  async get(): Promise<T> {
    if (this.arrived) return this.arrived.value;
    const value = await this.ask();
    if (!isFunction(this.setting)) this.arrived = { value };
    return value;
  }

  private ask(): T | PromiseLike<T> {
    return isFunction(this.setting) ? this.setting() : this.setting;
  }
}
