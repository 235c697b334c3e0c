/*
 * Describes the two address book requests that the device can answer: how each is recognised, how
 * its query becomes parameters and which service call gives the result.
 * `OfflineApiAxiosInterceptor` turns each description into an interceptor and decides when it
 * applies. The caller registers them with a network manager.
 */
import type { OfflineAddressBookService } from '@/offline/backend';
import type { OfflineContext } from '../offline-platform';
import type { Interceptor, RequestConfig } from './axios-network-manager';
import { OfflineApiAxiosInterceptor } from './offline-api-axios-interceptor';
import { getRequestPath, makeOfflineBodyResponse } from './offline-responses';

/**
 * Joins the rest again, so a question mark inside a value survives: '/a?search=x?y' gives the
 * search 'x?y'.
 */
function getQuery({ url = '' }: RequestConfig): URLSearchParams {
  return new URLSearchParams(url.split('?').slice(1).join('?'));
}

/**
 * Compares the end of the bare path, so the contacts pattern does not also take '/smart/suggest',
 * as a string pattern found anywhere in the address would.
 */
function endsWith(path: string): (config: RequestConfig) => boolean {
  return ({ url }) => getRequestPath({ url }).endsWith(path);
}

/** Offline, the address book on the device answers in the server's place. */
export class AddressBookController {
  constructor(
    private readonly addressbook: OfflineAddressBookService,
    private readonly context: Pick<OfflineContext, 'loggerSpace' | 'networkStatus'>,
  ) {}

  getInterceptors(): Interceptor[] {
    const { addressbook, context } = this;
    return [
      OfflineApiAxiosInterceptor(
        {
          label: 'ab-contacts',
          method: 'POST',
          pattern: endsWith('/api/v1/ab/smart'),
          paramsParser: (config) => addressbook.parseContactsParams(getQuery(config)),
          onOfflineRequest: (params) => addressbook.getContacts({ params }),
          onOfflineResponse: makeOfflineBodyResponse,
        },
        context,
      ),
      OfflineApiAxiosInterceptor(
        {
          label: 'ab-suggest',
          method: 'POST',
          pattern: endsWith('/api/v1/ab/smart/suggest'),
          paramsParser: (config) => {
            const query = getQuery(config);
            // A missing, zero or unreadable limit becomes 1 and a negative one 0: '-5' ends as
            // `Math.max(0, -5)`.
            return { search: query.get('search') ?? '', limit: Math.max(0, Number(query.get('limit')) || 1) };
          },
          onOfflineRequest: (params) => addressbook.getSuggests({ params }),
          onOfflineResponse: makeOfflineBodyResponse,
        },
        context,
      ),
    ];
  }
}
