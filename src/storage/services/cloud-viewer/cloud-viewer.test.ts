/*
 * Checks that viewer addresses can be made, read back and compared with an expected letter, and
 * that ids are sorted into kinds. The cases share one valid address and spoil a single part of it,
 * so each error code can be traced to one cause.
 */
import { expect, it } from 'vitest';
import {
  generateCloudViewerUrl,
  getAttachTypeByAttachId,
  isTempAttach,
  parseCloudViewerUrl,
  validateCloudViewerUrl,
} from './index';

const messageId = '17000000000000000001';
const host = 'cloud.example';
const queryParams = { 'x-email': 'a@b.ru', 'folder-id': '0' };
const address = `https://${host}/attaches/${messageId}%3B1%3B2?x-email=a%40b.ru&folder-id=0`;

it('reads back the address that it made', () => {
  const link = { host, messageId, encodedAttachId: '1%3B2', queryParams, attachType: 'attach' } as const;
  expect(generateCloudViewerUrl(link)).toEqual({ result: address });
  expect(parseCloudViewerUrl(address).result).toEqual({
    host,
    messageId,
    encodedAttachId: '1;2',
    queryParams: { xEmail: 'a@b.ru', folderId: '0' },
  });
  // A lone percent sign cannot be decoded, which is found before the email or the ids are looked
  // at.
  expect(generateCloudViewerUrl({ ...link, encodedAttachId: '%' }).error).toBe('err_decode_url');
  expect(generateCloudViewerUrl({ ...link, queryParams: {} }).error).toBe('err_email');
});

it('tells the attachment of an attached letter from the path to it', () => {
  expect(parseCloudViewerUrl(`https://${host}/attaches/${messageId};0;1;2;3;4`).result).toMatchObject({
    messageId: `${messageId};0`,
    encodedAttachId: '1;2;3;4',
  });
});

// The port gives err_url, not err_host: the address pattern allows no colon in the host, and it
// runs before the hosts are compared.
it.each([
  [address, undefined],
  [address.replace('https', 'http'), 'err_url'],
  [address.replace(host, `${host}:8443`), 'err_url'],
  [address.replace(host, 'evil.example'), 'err_host'],
  [address.replace('%3B2', '%3B3'), 'err_attach_id'],
  [address.replace('17000', '18000'), 'err_message_id'],
  [address.replace('a%40', 'c%40'), 'err_email'],
  [address.replace('id=0', 'id=5'), 'err_folder_id'],
])('checks %s', (given, error) => {
  const expected = {
    correctHost: host,
    correctAttachId: '1;2',
    correctMessageId: messageId,
    correctQueryParams: queryParams,
  };
  // toEqual ignores keys that are undefined, so the valid address matches an answer without an
  // error key.
  expect(validateCloudViewerUrl(given, 'attach', expected)).toEqual({ result: !error, error });
});

it('knows the kinds by their ids', () => {
  // One id for each kind in the order of trying, then one that fits no pattern.
  const ids = ['/public/abc', 'ab:cd', 'ab;cd', 'a'.repeat(16), '-'];
  expect(ids.map((id) => getAttachTypeByAttachId(id))).toEqual([
    'cloud',
    'cloud_stock',
    'attach',
    'temporary',
    null,
  ]);
  expect([31, 32, 33].map((length) => isTempAttach('a'.repeat(length)))).toEqual([false, true, false]);
});
