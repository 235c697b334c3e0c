import { useCallback, useEffect, useMemo, useRef, useSyncExternalStore } from 'react';
import { followModel } from '../../models/follow-model';
import {
  type ModelFactory,
  type ModelRecord,
  type ModelUpdater,
  updateModel,
} from '../../models/model-factory';
import type { Unsubscribe } from '../subject';
import type { ValueChange } from './global-state-hooks';
import { ModelSelection } from './model-selection';
import { observedRender } from './observed-render';
import { useInitRef } from './use-init-ref';
import { useLatestRef } from './use-latest-ref';

interface SelectionChange<V> extends ValueChange<V | null> {
  /** Found while rendering, because the component was given another model or selector. */
  inRender: boolean;
}

export interface ModelSelectorOptions {
  /** A new selector function selects anew. */
  selectorChangeable?: boolean;
}

type MaybeModel<T extends object> = ModelRecord<T> | null | undefined;

/**
 * Selects a part of a model and reports its changes instead of drawing again.
 * @public
 */
export function useChangeModelSelector<T extends object, V>(
  model: MaybeModel<T>,
  selector: (model: ModelRecord<T>) => V,
  onChange: (change: SelectionChange<V>) => void,
  options?: ModelSelectorOptions,
): V | null {
  const { selection, subscribe } = useSelection(model, selector, onChange, options);
  useEffect(() => subscribe(() => {}), [subscribe]);
  return selection.value;
}

/** Selects a part of a model; the component draws again when its content changes. */
export function useModelSelector<T extends object, V>(
  model: MaybeModel<T>,
  selector: (model: ModelRecord<T>) => V,
  options?: ModelSelectorOptions,
): V | null {
  const { selection, subscribe } = useSelection(model, selector, () => {}, options);
  const getValue = () => selection.value;
  return useSyncExternalStore(subscribe, getValue, getValue);
}

function useSelection<T extends object, V>(
  model: MaybeModel<T>,
  selector: (model: ModelRecord<T>) => V,
  onChange: (change: SelectionChange<V>) => void,
  { selectorChangeable = false }: ModelSelectorOptions = {},
): { selection: ModelSelection<ModelRecord<T>, V>; subscribe: (listener: () => void) => Unsubscribe } {
  const latestOnChange = useLatestRef(onChange);
  const selection = useInitRef(() => new ModelSelection(model, selector)).current;
  if (selection.turnTo(model, selector, selectorChangeable)) {
    const change = selection.refresh();
    if (change) onChange({ ...change, inRender: true });
  }
  const subscribe = useCallback(
    (listener: () => void) => {
      if (!model) return () => {};
      function update(): void {
        const change = selection.refresh();
        if (!change) return;
        latestOnChange.current({ ...change, inRender: false });
        listener();
      }
      const unfollow = followModel(model, update);
      // The model may have changed since the component was drawn.
      update();
      return unfollow;
    },
    [model, selection, latestOnChange],
  );
  return { selection, subscribe };
}

type UpdateModel<T extends object> = (updater: ModelUpdater<T>) => void;

/** A model of the component's own, made from the initial values or the defaults, with the selected part of it. */
export function useModelFactory<T extends object>(
  factory: ModelFactory<T>,
  selector?: null,
  make?: () => Partial<T>,
): [model: ModelRecord<T>, update: UpdateModel<T>, model: ModelRecord<T>];
export function useModelFactory<T extends object, V>(
  factory: ModelFactory<T>,
  selector: (model: ModelRecord<T>) => V,
  make?: () => Partial<T>,
): [selection: V, update: UpdateModel<T>, model: ModelRecord<T>];
export function useModelFactory<T extends object>(
  factory: ModelFactory<T>,
  selector?: ((model: ModelRecord<T>) => unknown) | null,
  make?: () => Partial<T>,
): unknown {
  const model = useInitRef(() => (make ? factory.map(make()) : factory.create())).current;
  const select = selector ?? ((record: ModelRecord<T>) => record);
  const selection = useInitRef(() => new ModelSelection(model, select)).current;
  selection.turnTo(model, select, false);
  // Inside an observed component the observer draws again. It follows only what each drawing reads, so the
  // selection is made anew every time.
  const isObserved = useInitRef(() => observedRender.isActive).current;
  if (isObserved) selection.refresh();
  const seenCount = useRef(model.__alt__);
  seenCount.current = model.__alt__;

  const hasSelector = Boolean(selector);
  const redraws = useRef(0);
  const subscribe = useCallback(
    (listener: () => void) => {
      if (isObserved) return () => {};
      function update(): void {
        if (hasSelector && !selection.refresh()) return;
        redraws.current += 1;
        listener();
      }
      const unfollow = followModel(model, update);
      // The model may have changed since the component was drawn.
      if (seenCount.current !== model.__alt__) update();
      return unfollow;
    },
    [model, selection, isObserved, hasSelector],
  );
  const getRedraws = () => redraws.current;
  useSyncExternalStore(subscribe, getRedraws, getRedraws);

  const update = useCallback((updater: ModelUpdater<T>) => updateModel(model, updater), [model]);
  return [selection.value, update, model];
}

/**
 * The methods that `make` gives for the model, made once for each model.
 * @public
 */
export function useModelMethods<T extends object, R>(
  model: ModelRecord<T>,
  make: (update: UpdateModel<T>, model: ModelRecord<T>) => R,
): R {
  const latestMake = useLatestRef(make);
  return useMemo(() => internal_createUpdateModelMethods(model, latestMake.current), [model, latestMake]);
}

function internal_createUpdateModelMethods<T extends object, R>(
  model: ModelRecord<T>,
  make: (update: UpdateModel<T>, model: ModelRecord<T>) => R,
): R {
  return make((updater) => updateModel(model, updater), model);
}
