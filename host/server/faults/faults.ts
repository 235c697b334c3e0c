/**
 * A switch that makes one request or message fail.
 *
 * `request` is a GraphQL operation name, an alias of a field in it, or a path in which "*" stands for any
 * text; "services" means every service, while the page's own files still load. `message` is the name of a
 * bridge message.
 */
export interface Fault {
  request?: string;
  message?: string;
  /** What goes wrong. The server's own kinds are in `fault-kinds.ts`; services add theirs. */
  kind: string;
  /** A status, a number of milliseconds, an error record: what the kind needs. */
  value?: unknown;
  /** How many calls fail; always when absent. */
  times?: number;
  /** How many matching calls pass first. */
  after?: number;
}

export interface FaultCall {
  request?: readonly string[];
  message?: string;
}

interface LiveFault extends Fault {
  id: number;
  seen: number;
}

export class Faults {
  private live: LiveFault[] = [];
  private nextId = 1;

  set(fault: Fault): number {
    const id = this.nextId++;
    this.live.push({ ...fault, id, seen: 0 });
    return id;
  }

  /** Switches one fault off, or all. */
  clear(id?: number): void {
    this.live = id === undefined ? [] : this.live.filter((fault) => fault.id !== id);
  }

  list(): readonly (Fault & { id: number; seen: number })[] {
    return this.live;
  }

  /**
   * The first fault that hits this call, counting the call for each fault that it matches.
   * With `kinds` only faults of these kinds are looked at, so that a service can ask for its own.
   */
  take(call: FaultCall, kinds?: readonly string[]): Fault | null {
    let hit: Fault | null = null;
    for (const fault of this.live) {
      if (kinds && !kinds.includes(fault.kind)) continue;
      if (!matches(fault, call)) continue;
      fault.seen += 1;
      const first = (fault.after ?? 0) + 1;
      const last = fault.times === undefined ? Number.POSITIVE_INFINITY : first + fault.times - 1;
      if (!hit && fault.seen >= first && fault.seen <= last) hit = fault;
    }
    return hit;
  }
}

function matches(fault: Fault, call: FaultCall): boolean {
  if (fault.message !== undefined) return call.message !== undefined && fits(fault.message, call.message);
  if (fault.request === undefined) return true;
  const wanted = fault.request;
  return call.request?.some((name) => fits(wanted, name)) ?? false;
}

function fits(pattern: string, name: string): boolean {
  if (!pattern.includes('*')) return pattern === name;
  const parts = pattern.split('*').map((part) => part.replace(/[.+?^${}()|[\]\\]/g, '\\$&'));
  return new RegExp(`^${parts.join('.*')}$`).test(name);
}
