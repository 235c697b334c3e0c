/**
 * Whether the server says nothing while the network passes for well, as on a Wi-Fi that hangs. Who has found it out spares
 * all others the wait; any answer ends it.
 */
export class ServerSilence {
  isKnown = false;

  shorten(patienceMs: number): number {
    return this.isKnown ? patienceMs / 4 : patienceMs;
  }
}
