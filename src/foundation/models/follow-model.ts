import { getListeners } from './emitter';
import type { EmitterEvent } from './emitter-event';
import type { WithCore } from './model-core';

/** Calls the listener at every change of the model, until the returned function is called. */
export function followModel(model: WithCore, listener: (event: EmitterEvent) => void): () => void {
  getListeners(model, 'change').push(listener);
  return () => {
    const listeners = getListeners(model, 'change');
    const position = listeners.indexOf(listener);
    if (position >= 0) listeners.splice(position, 1);
  };
}
