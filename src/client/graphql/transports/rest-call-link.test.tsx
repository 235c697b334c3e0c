/*
 * Sends a mutation with the `rest` directive through the link of `createRestLink` and looks at the
 * request that reaches the test network. The page opened before a test hands out the token and
 * answers with JSON. `upload` then loads the modules under the flags, builds a client around the
 * link and returns the mutation's data, while `page.network.sent` keeps the request for the
 * expectations.
 */
import { ApolloClient, gql, InMemoryCache } from '@apollo/client/core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { jsonAnswer } from '@/foundation/request/testing/test-network';
import { type ClientPage, closePage, openPage } from '../../testing/client-page';
// Compiled before any test's time runs: each loads the modules afresh.
import './rest-call-link';

const flags = {
  'all-hosts': { 'oauth-url': 'https://api.test' },
  'cloud-url': 'https://cloud.test/api',
  'network-status-provider': 'navigator',
};

let page: ClientPage;

beforeEach(() => {
  page = openPage();
  page.onTokenAsked = (answer) => answer('SetOauthToken', 'token');
  // The hyphen matters: the link's `fieldNameNormalizer` turns `file-name` into `file_name`, the
  // name that the mutation selects.
  page.network.answerWith(() => jsonAnswer({ 'file-name': 'план.txt' }));
});

afterEach(closePage);

async function upload(serializer: string, signal?: AbortSignal) {
  const { createRestLink } = await loadWithFlags(flags, async () => {
    const { MailCoreBridge } = await import('@/storage/bridge');
    MailCoreBridge.get().initializeApp();
    return import('./rest-link');
  });
  const client = new ApolloClient({ cache: new InMemoryCache(), link: createRestLink() });
  const { data } = await client.mutate({
    mutation: gql`
      mutation Upload($input: Any, $path: String) {
        upload(input: $input, path: $path)
          @rest(path: "{args.path}", endpoint: "cloud", method: "PUT", bodySerializer: "${serializer}") {
          file_name
        }
      }
    `,
    variables: {
      input: { binary: new File(['план'], 'план.txt', { type: 'text/plain' }) },
      path: '/v1/план',
    },
    context: { fetchOptions: { signal } },
  });
  return data.upload;
}

it('sends a file as it is, with the token in the header', async () => {
  expect(await upload('rawFile')).toMatchObject({ file_name: 'план.txt' });
  const [request] = page.network.sent;
  expect(request).toMatchObject({
    method: 'put',
    url: 'https://cloud.test/api/v1/план',
    data: expect.any(File),
  });
  // The address lies under the cloud's, so `takesHeader` chooses `header`, and the token comes as
  // `Authorization`, not among the parameters.
  expect(request?.headers.toJSON()).toMatchObject({
    Authorization: 'Bearer token',
    'Content-Type': 'text/plain',
    Accept: 'application/json, */*',
  });
});

it('sends a file as a form', async () => {
  await upload('formBody');
  const [request] = page.network.sent;
  const form: FormData = request?.data;
  // Size 8 is that of the text: four Cyrillic letters of two bytes each in UTF-8.
  expect(form.get('file')).toMatchObject({ name: 'text/plain', size: 8 });
  expect(request?.headers.get('accept')).toBe('*/*');
});

it('gives a call up', async () => {
  const controller = new AbortController();
  // Aborted before the upload starts, so the signal has to get from the operation's context to the
  // request for nothing to be sent.
  controller.abort();
  await expect(upload('rawFile', controller.signal)).rejects.toThrow();
  expect(page.network.sent).toEqual([]);
});
