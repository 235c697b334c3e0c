import type { ExecutionResult } from 'graphql';
import { createOpenPromise } from '@/foundation/async';
import type { Account } from '../world/account';

/** What an operation changes for others than its caller. It is stored when the whole operation has succeeded. */
export class JointChange {
  private readonly ended = createOpenPromise<ExecutionResult>();
  private readonly stored = new Map<Account, Promise<unknown>>();

  /** From then on the account's edits belong to the operation. */
  async join(account: Account): Promise<void> {
    if (this.stored.has(account)) return;
    await new Promise<void>((begin) => {
      const stored = account.backend.eventService.editTogether(() => {
        begin();
        return this.ended.promise;
      });
      this.stored.set(account, stored);
    });
  }

  async end(result: Promise<ExecutionResult>): Promise<void> {
    if (this.stored.size === 0) return;
    this.ended.resolve(result);
    await Promise.all(this.stored.values());
  }
}
