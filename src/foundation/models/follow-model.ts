import { listenTo } from './events/emitter';
import type { EmitterEvent } from './events/emitter-event';
import type { WithCore } from './model-core';

/** Calls the listener at every change of the model, until the returned function is called. */
export function followModel(model: WithCore, listener: (event: EmitterEvent) => void): () => void {
  return listenTo(model, ['change'], listener);
}
