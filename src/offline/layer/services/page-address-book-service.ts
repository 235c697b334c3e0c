/*
 * Joins two ways of handling contacts on one object: three inherited methods are replaced by
 * delegated ones, and a preloader gets the same addressbook, with fetchService as its way to the
 * server. Both are wired up in the constructor, and preloadContacts starts the preloader.
 */
import { OFFLINE_AB_PRELOAD_CONFIG } from '@/config/constants';
import { OfflineAddressBookService } from '@/offline/backend';
import type { Database } from '@/storage/db';
import { AddressBookPreloader, type AddressBookTables } from '@/storage/services/address-book';
import type { OfflineContext } from '../offline-platform';
import type { OfflineFetchService } from '../prefetch/offline-fetch-service';
import { delegateMethods } from './delegate-methods';

interface PageAddressBookInit {
  db: Database<AddressBookTables>;
  login: string;
  fetchService: OfflineFetchService;
}

/** Reads and writes contacts through the worker, and keeps the device's copy of them fresh. */
export class PageAddressBookService extends OfflineAddressBookService {
  readonly Preload: AddressBookPreloader;

  constructor(
    { db, login, fetchService }: PageAddressBookInit,
    { delegate, loggerSpace, networkStatus }: OfflineContext,
  ) {
    super({ db, loggerSpace });
    delegateMethods<OfflineAddressBookService>(this, delegate, {
      getContacts: 'getAbContacts',
      getSuggests: 'getAbSuggests',
      setContacts: 'setAbContacts',
    });
    // This has to come after super, because this.addressbook is inherited from the base class.
    this.Preload = new AddressBookPreloader({
      activeLogin: login,
      addressbook: this.addressbook,
      networkStatus: {
        // The real state of the network counts here: BackendSync can force the view status to
        // offline while it sends queued changes.
        isOnline: () => networkStatus.isRealOnline(),
        on: (listener) => networkStatus.onReal(listener),
      },
      preloadConfig: OFFLINE_AB_PRELOAD_CONFIG,
      fetch: (request) => fetchService.fetchAddressbook(request),
      logger: loggerSpace.scope('addressbook-preload'),
    });
  }

  preloadContacts(): Promise<void> {
    return this.Preload.start();
  }
}
