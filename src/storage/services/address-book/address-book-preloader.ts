import { hasKey, isArray, isPlainObject, isString } from '@/foundation/guards';
import type { Unsubscribe } from '@/foundation/state';
import type { DatabaseLogger, NetworkState } from '@/storage/db';
import type { ContactLabel } from './address-book-schema';
import type { AddressBookService } from './address-book-service';
import { AB_CONTACT_FIELDS, type Contact } from './contact';

const PREFIX = '📚 [addressbook]';
const FIRST_RETRY_MS = 5000;
const LONGEST_RETRY_MS = 300_000;

interface PreloaderInit {
  activeLogin: string;
  addressbook: Pick<AddressBookService, 'getStats' | 'setStats' | 'setContacts' | 'setLabels'>;
  networkStatus: Pick<NetworkState, 'isOnline' | 'on'>;
  /** `refreshTimeout` in milliseconds. */
  preloadConfig: { refreshTimeout: number; batchSize: number };
  fetch: (request: Record<string, unknown>) => Promise<unknown>;
  logger: Omit<DatabaseLogger, 'debug'>;
}

function isContact(value: unknown): value is Contact {
  return hasKey(value, 'id') && isString(value.id);
}

function isLabel(value: unknown): value is ContactLabel {
  return isContact(value) && isString(value.name);
}

function readAnswer(answer: unknown) {
  // The API tells its errors in the body; taken for an empty book, one would wipe the stored contacts.
  if (!isPlainObject(answer) || !isArray(answer.contacts)) throw new Error('The answer has no contacts');
  const { addressbook, contacts, labels } = answer;
  return {
    addressbook: isPlainObject(addressbook) ? addressbook : undefined,
    contacts: contacts.filter(isContact),
    labels: isArray(labels) ? labels.filter(isLabel) : undefined,
  };
}

/** Downloads the whole address book, and again whenever that copy has grown old. */
export class AddressBookPreloader {
  private timer: ReturnType<typeof setTimeout> | undefined;
  private stopWaitingForNetwork: Unsubscribe | undefined;
  private failureCount = 0;
  /** An answer without the address-book block leaves no stored time. */
  private savedAt = 0;
  private isLoading = false;
  private isStopped = false;

  constructor(private readonly init: PreloaderInit) {}

  /** Only plans the download; the latest plan stands. */
  async start({ forceUpdate = false } = {}): Promise<void> {
    const { addressbook, logger, preloadConfig } = this.init;
    logger.info(`${PREFIX} start preload`, preloadConfig);
    const stats = await addressbook.getStats();
    const updatedAt = Math.max(stats?.updated_at ?? 0, this.savedAt);
    const limit = Math.max(preloadConfig.batchSize, stats?.payload?.total ?? 0);
    // A time ahead of the clock says only that the clock was set back.
    const age = Math.max(0, Date.now() - updatedAt);
    const wait = forceUpdate ? 0 : Math.max(0, preloadConfig.refreshTimeout - age);
    logger.info(`${PREFIX} check state`, { wait, limit, updatedAt });
    this.postpone(() => this.update(limit), wait);
  }

  /** For good. */
  stop(): void {
    this.isStopped = true;
    clearTimeout(this.timer);
    this.stopWaitingForNetwork?.();
  }

  private postpone(work: () => Promise<void>, delayMs: number): void {
    clearTimeout(this.timer);
    if (this.isStopped) return;
    this.timer = setTimeout(() => void work().catch((error: unknown) => this.retryLater(error)), delayMs);
  }

  private async update(limit: number): Promise<void> {
    if (!this.init.networkStatus.isOnline()) return this.waitForNetwork();
    // Every sync starts the preloader, also in the middle of a download.
    if (this.isLoading) return;
    this.isLoading = true;
    try {
      await this.save(await this.load(limit));
    } finally {
      this.isLoading = false;
    }
    this.failureCount = 0;
    await this.start();
  }

  private waitForNetwork(): void {
    const { logger, networkStatus } = this.init;
    logger.warn(`${PREFIX} trying preload during offline, just stop the proccess until going back to online`);
    this.stopWaitingForNetwork ??= networkStatus.on((isOnline) => {
      if (!isOnline) return;
      logger.info(`${PREFIX} come back to online, start preload`);
      this.stopWaitingForNetwork?.();
      this.stopWaitingForNetwork = undefined;
      this.postpone(() => this.start({ forceUpdate: true }), 0);
    });
  }

  private async load(limit: number): Promise<ReturnType<typeof readAnswer>> {
    const { activeLogin: email, fetch, logger } = this.init;
    const request = {
      limit,
      email,
      fields: AB_CONTACT_FIELDS,
      simple: false,
      htmlencoded: false,
      force: true,
    };
    const answer = readAnswer(await fetch(request));
    // The contacts themselves are other people's data, and there may be a hundred thousand.
    logger.info(`${PREFIX} got response`, { ...answer, contacts: { length: answer.contacts.length } });
    return answer;
  }

  private async save({
    addressbook: payload,
    contacts,
    labels,
  }: ReturnType<typeof readAnswer>): Promise<void> {
    const { addressbook, logger } = this.init;
    await Promise.all([addressbook.setContacts(contacts), labels && addressbook.setLabels(labels)]);
    // Last: the time says that the contacts are there.
    if (payload) await addressbook.setStats({ payload, updated_at: Date.now() });
    this.savedAt = Date.now();
    logger.info(`${PREFIX} saved`);
  }

  private retryLater(error: unknown): void {
    this.failureCount += 1;
    this.init.logger.error(`${PREFIX} AbPreloadError`, { error, retryAttempt: this.failureCount });
    const delayMs = Math.min(FIRST_RETRY_MS * 2 ** (this.failureCount - 1), LONGEST_RETRY_MS);
    this.postpone(() => this.start({ forceUpdate: true }), delayMs);
  }
}
