import { type FunctionComponent, useCallback, useRef, useSyncExternalStore } from 'react';
import { followModel } from '../../models/follow-model';
import { ModelReads } from './model-reads';

/** Makes a component draw again when a property changes that it has read from a model. */
export function modelsObserver<P extends object>(component: FunctionComponent<P>): FunctionComponent<P> {
  const name = component.displayName || component.name || 'unnamedComponent';
  return Object.assign((props: P) => useObserved(component, props), {
    displayName: `modelObserver(${name})`,
  });
}

function useObserved<P extends object>(
  component: FunctionComponent<P>,
  props: P,
): ReturnType<FunctionComponent<P>> {
  const reads = new ModelReads();
  const result = reads.watch(() => component(props));
  // Always those of the latest render: it may have read other properties of the same models.
  const latest = useRef(reads);
  latest.current = reads;
  const redraws = useRef(0);
  const { signature } = reads;

  // biome-ignore lint/correctness/useExhaustiveDependencies: the signature stands for the models that were read.
  const subscribe = useCallback(
    (listener: () => void) => {
      function redraw(): void {
        redraws.current += 1;
        listener();
      }
      const subscriptions = Array.from(latest.current.models.keys(), (model) =>
        followModel(model, ({ changes }) => {
          if (changes instanceof Map && latest.current.has(model, changes.keys())) redraw();
        }),
      );
      // A model may have changed since the component was drawn.
      if (latest.current.hasOutdated()) redraw();
      return () => {
        for (const unfollow of subscriptions) unfollow();
      };
    },
    [signature],
  );
  const getRedraws = () => redraws.current;
  useSyncExternalStore(subscribe, getRedraws, getRedraws);
  return result;
}
