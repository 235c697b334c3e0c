import { CORE, type GetterWatcher, getterWatch, type WithCore } from '../../models/model-core';
import { observedRender } from './observed-render';

/** Which models and which of their properties one render has read. */
export class ModelReads {
  /** The models with their properties, and with the change count from when they were first read. */
  readonly models = new Map<WithCore, { names: Set<string>; changeCount: number }>();

  /** Tells the models apart in the order in which they were read. */
  get signature(): string {
    return Array.from(this.models.keys(), (model) => `/${model[CORE].cid}`).join('');
  }

  /** Runs the render and notes what it reads. */
  watch<R>(render: () => R): R {
    const wasActive = observedRender.isActive;
    const { watcher } = getterWatch;
    observedRender.isActive = true;
    getterWatch.watcher = this.note;
    try {
      return render();
    } finally {
      observedRender.isActive = wasActive;
      getterWatch.watcher = watcher;
    }
  }

  has(model: WithCore, paths: Iterable<string>): boolean {
    const names = this.models.get(model)?.names;
    return names !== undefined && Array.from(paths).some((path) => names.has(path));
  }

  hasOutdated(): boolean {
    return Array.from(this.models).some(
      ([model, { changeCount }]) => model[CORE].changeCount !== changeCount,
    );
  }

  private readonly note: GetterWatcher = (model, name) => {
    const read = this.models.get(model);
    if (read) read.names.add(name);
    else this.models.set(model, { names: new Set([name]), changeCount: model[CORE].changeCount });
  };
}
