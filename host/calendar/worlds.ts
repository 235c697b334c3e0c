import { rmSync } from 'node:fs';
import { join } from 'node:path';
import type { HostSession } from '../server/host-context';
import { type SeedOptions, seedWorld } from './seed/seed-world';
import { CalendarWorld } from './world/calendar-world';

/** The calendar server of each session: a person's own, and one for each test. */
export class Worlds {
  private readonly worlds = new Map<string, Promise<CalendarWorld>>();

  of(session: HostSession): Promise<CalendarWorld> {
    return this.worlds.get(session.id) ?? this.start(session);
  }

  async forget(session: HostSession): Promise<void> {
    const world = this.worlds.get(session.id);
    this.worlds.delete(session.id);
    await world?.then((opened) => opened.close());
  }

  /** Starts over, around another day or in another zone. */
  async reseed(session: HostSession, options: Partial<SeedOptions>): Promise<void> {
    await this.forget(session);
    rmSync(getDirectory(session), { recursive: true, force: true });
    await this.start(session, options);
  }

  private start(session: HostSession, options?: Partial<SeedOptions>): Promise<CalendarWorld> {
    const world = this.open(session, options);
    this.worlds.set(session.id, world);
    // The next request tries again.
    world.catch(() => {
      if (this.worlds.get(session.id) === world) this.worlds.delete(session.id);
    });
    return world;
  }

  private async open(session: HostSession, options: Partial<SeedOptions> = {}): Promise<CalendarWorld> {
    const directory = getDirectory(session);
    const world = await CalendarWorld.open(directory);
    if (await world.isComplete()) {
      // The server may have been ended between a change and telling the guests of it.
      await world.deliver();
      return world;
    }
    // Also when the server was ended while it was sowing.
    await world.close();
    rmSync(directory, { recursive: true, force: true });
    const fresh = await CalendarWorld.open(directory);
    const { email, timezone } = session;
    await seedWorld(fresh, { email, timezone, now: Date.now(), ...options });
    await fresh.markComplete();
    return fresh;
  }
}

function getDirectory({ dataDir }: HostSession): string {
  return join(dataDir, 'calendar');
}
