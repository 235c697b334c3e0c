import { addYears } from 'date-fns';
import { getApolloClient } from '@/client/graphql';
import type { AttachPayload } from '../files/attach-entry';
import { AttachedFiles } from './attached-files.generated';
import { CloudAttachesService } from './cloud-attaches-service';
import { CloudStorageClient } from './cloud-storage-client';
import { CLOUD_ATTACHES_FOLDER } from './to-cloud-path';

/** How far from the edited event its copies, and the other half of a split series, are looked for. */
const SEARCH_YEARS = 2;

async function fetchNamedShareIds(around: Date): Promise<Set<string | null>> {
  const client = await getApolloClient();
  const { data } = await client.query({
    query: AttachedFiles,
    variables: {
      from: addYears(around, -SEARCH_YEARS).toISOString(),
      to: addYears(around, SEARCH_YEARS).toISOString(),
    },
    fetchPolicy: 'no-cache',
    errorPolicy: 'none',
  });
  return new Set(data.events.flatMap(({ attaches }) => attaches.map(({ shareID }) => shareID)));
}

/** A colleague's file may have the name of one of ours. */
function isOwnFile({ filename, shareID }: AttachPayload): Promise<boolean> {
  return CloudStorageClient.get()
    .getStats({ path: [CLOUD_ATTACHES_FOLDER, filename] })
    .then(
      ({ linkId }) => linkId === shareID,
      () => false,
    );
}

/** Only what is ours and is named by no event on the server goes. In any doubt a file stays. */
export async function deleteRemovedFiles(removed: readonly AttachPayload[], eventStart: Date): Promise<void> {
  const [named, areOwn] = await Promise.all([
    fetchNamedShareIds(eventStart),
    Promise.all(removed.map(isOwnFile)),
  ]);
  const unused = removed.filter(({ shareID }, index) => areOwn[index] && !named.has(shareID));
  await CloudAttachesService.get().deleteAttaches({ filenames: unused.map(({ filename }) => filename) });
}
