import { getApolloClient } from '@/client/graphql';
import type { EventEdit } from '@/components/form-model';
import { CoreError } from '@/foundation/errors';
import { getDraftsFromStorage } from '../../drafts/draft-storage';
import type { AttachPayload } from '../files/attach-entry';
import { withoutFiles } from '../files/without-files';
import { AttachedFiles } from './attached-files.generated';
import { CloudAttachesService } from './cloud-attaches-service';
import { CloudStorageClient } from './cloud-storage-client';
import { CLOUD_ATTACHES_FOLDER } from './to-cloud-path';

/** A copy, or the other half of a split series, may stand years from the edited event. */
const ALL_TIME = { from: '1970-01-01T00:00:00Z', to: '2100-01-01T00:00:00Z' };

async function fetchNamedShareIds(): Promise<Set<string | null>> {
  const client = await getApolloClient();
  const { data } = await client.query({
    query: AttachedFiles,
    variables: ALL_TIME,
    fetchPolicy: 'no-cache',
    errorPolicy: 'none',
  });
  return new Set(data.events.flatMap(({ attaches }) => attaches.map(({ shareID }) => shareID)));
}

/** Copies of events are kept as drafts, too, and those of other web views are known to the storage alone. */
async function readDraftFiles(): Promise<readonly AttachPayload[]> {
  const drafts = await getDraftsFromStorage();
  if (drafts === undefined) throw new CoreError('Nobody knows what the drafts name');
  return Object.values(drafts ?? {}).flatMap(({ attaches }) => attaches ?? []);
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

/** Only what is ours and is named by no draft and by no event on the server goes. In any doubt a file stays. */
export async function deleteRemoved({ seen, shown }: EventEdit): Promise<void> {
  const removed = withoutFiles(seen.attaches, shown.attaches);
  if (removed.length === 0) return;
  const [named, inDrafts, areOwn] = await Promise.all([
    fetchNamedShareIds(),
    readDraftFiles(),
    Promise.all(removed.map(isOwnFile)),
  ]);
  const unused = removed.filter(({ shareID }, index) => areOwn[index] && !named.has(shareID));
  const filenames = withoutFiles(unused, inDrafts).map(({ filename }) => filename);
  await CloudAttachesService.get().deleteAttaches({ filenames });
}
