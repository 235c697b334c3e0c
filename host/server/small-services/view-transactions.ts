/*
 * Passes SQL messages on to the handler and remembers which load of which view opened each
 * transaction. Once a later load of that view is heard from, the transactions of its earlier loads
 * are rolled back.
 */
import { hasKey } from '@/foundation/guards';
import type { SqlAnswer, SqlHandler } from '../../sql';
import type { NativeMessage } from '../host-context';

/** Rolls back what a web view's earlier document has left open, so that the next one need not wait for it to lapse. */
export class ViewTransactions {
  private readonly latestLoads = new Map<string, number>();
  private readonly open = new Map<string, { view: string; loadedAt: number }>();

  constructor(readonly handler: SqlHandler) {}

  async handle({ view, loadedAt = 0, name, args: [payload] }: NativeMessage): Promise<SqlAnswer> {
    // The maximum keeps a late message of an older document from turning the time back: after 200,
    // a message from 100 leaves it at 200.
    this.latestLoads.set(view, Math.max(loadedAt, this.latestLoads.get(view) ?? 0));
    this.rollBackOrphans();
    const answer = await this.handler.handle(name, payload);
    if (name === 'DB::BeginTransaction' && answer.transactionId) {
      this.open.set(answer.transactionId, { view, loadedAt });
      // A newer document may have been heard from while this one waited for its transaction, so
      // the check is repeated.
      this.rollBackOrphans();
    } else if (name.endsWith('Transaction') && hasKey(payload, 'transactionId')) {
      this.open.delete(String(payload.transactionId));
    }
    return answer;
  }

  private rollBackOrphans(): void {
    for (const [transactionId, { view, loadedAt }] of this.open) {
      if (loadedAt === this.latestLoads.get(view)) continue;
      // Forgotten before the rollback is sent, so that a check made meanwhile does not send it
      // twice.
      this.open.delete(transactionId);
      void this.handler.handle('DB::RollbackTransaction', { transactionId });
    }
  }
}
