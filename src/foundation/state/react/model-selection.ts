import { isDeepEqual } from '../../models/comparison/is-deep-equal';
import type { ValueChange } from './global-state-hooks';

/** A part of a model that stays the same object while its content does; null without a model. */
export class ModelSelection<M extends object, V> {
  value: V | null;

  constructor(
    private model: M | null | undefined,
    private selector: (model: M) => V,
  ) {
    this.value = model ? selector(model) : null;
  }

  /** Turns to another model or selector; false when both are the ones known. */
  turnTo(model: M | null | undefined, selector: (model: M) => V, isSelectorChangeable: boolean): boolean {
    const isOther = model !== this.model || (isSelectorChangeable && selector !== this.selector);
    this.model = model;
    this.selector = selector;
    return isOther;
  }

  /** Selects anew and tells what changed, if anything did. */
  refresh(): ValueChange<V | null> | null {
    const value = this.model ? this.selector(this.model) : null;
    if (isDeepEqual(value, this.value)) return null;
    const prevValue = this.value;
    this.value = value;
    return { prevValue, value };
  }
}
