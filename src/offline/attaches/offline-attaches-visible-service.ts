/*
 * Keeps a map from attachment id to attachment for what is on screen, and tells subscribers of
 * changes. Registering and unregistering first work out which ids really change, then update the
 * map, and only then dispatch, so a handler that reads the map sees the new state.
 */
import { once } from 'es-toolkit';
import { isString } from '@/foundation/guards';
import { createSubject, type Listener, type Unsubscribe } from '@/foundation/state';
import { createAttachesLogger } from './attaches-logger';
import { type CloudAttach, getOfflineAttachId } from './cloud-attach';

interface VisibleAttach {
  id: string;
  attach: CloudAttach;
}

interface VisibleChange {
  added: VisibleAttach[];
  removed: VisibleAttach[];
}

/** Knows which attachments are on screen. */
export class OfflineAttachesVisibleService {
  static readonly get = once(() => new OfflineAttachesVisibleService());

  /**
   * Empties the shared instance without replacing it: later get() calls return the same object.
   * Subscribers hear of no removals and must subscribe again.
   */
  static dispose(): void {
    const { visible, events } = OfflineAttachesVisibleService.get();
    visible.clear();
    events.change.clearSubscribers();
  }

  private readonly visible = new Map<string, CloudAttach>();
  private readonly events = { change: createSubject<VisibleChange>() };
  private readonly logger = createAttachesLogger();

  /**
   * An id already in the map is skipped, also within one list: for ids a, a, b with b on screen,
   * only the first a is added. No change means no event.
   */
  register(attaches: readonly CloudAttach[]): VisibleAttach[] {
    const added: VisibleAttach[] = [];
    for (const attach of attaches) {
      const id = getOfflineAttachId(attach);
      if (!id || this.visible.has(id)) continue;
      this.visible.set(id, attach);
      added.push({ id, attach });
    }
    this.logger.info('[OfflineAttachesVisibleService#register] register attaches', { attaches, added });
    if (added.length > 0) this.events.change.dispatch({ added, removed: [] });
    return added;
  }

  /**
   * Registrations aren't counted, so one call removes an id however often it was registered. The
   * event carries the attachment passed here, not the stored one.
   */
  unregister(attaches: readonly CloudAttach[]): VisibleAttach[] {
    const removed: VisibleAttach[] = [];
    for (const attach of attaches) {
      const id = getOfflineAttachId(attach);
      if (id && this.visible.delete(id)) removed.push({ id, attach });
    }
    this.logger.info('[OfflineAttachesVisibleService#unregister] unregister attaches', { attaches, removed });
    if (removed.length > 0) this.events.change.dispatch({ added: [], removed });
    return removed;
  }

  isVisible(attachOrId: CloudAttach | string): boolean {
    const id = isString(attachOrId) ? attachOrId : getOfflineAttachId(attachOrId);
    // An attachment without an id is never visible.
    return id !== null && this.visible.has(id);
  }

  /** For those who begin to listen when something is on screen already. */
  getVisible(): VisibleAttach[] {
    return [...this.visible].map(([id, attach]) => ({ id, attach }));
  }

  on(name: 'change', handler: Listener<VisibleChange>): Unsubscribe {
    return this.events[name].subscribe(handler);
  }
}
