import { addYears } from 'date-fns';
import { getApolloClient } from '@/client/graphql';
import type { EventEdit } from '@/components/form-model';
import { selectDrafts } from '@/components/services';
import type { AttachPayload } from '../files/attach-entry';
import { withoutFiles } from '../files/without-files';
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
async function deleteUnused(removed: readonly AttachPayload[], eventStart: Date): Promise<void> {
  if (removed.length === 0) return;
  const [named, areOwn] = await Promise.all([
    fetchNamedShareIds(eventStart),
    Promise.all(removed.map(isOwnFile)),
  ]);
  const unused = removed.filter(({ shareID }, index) => areOwn[index] && !named.has(shareID));
  await CloudAttachesService.get().deleteAttaches({ filenames: unused.map(({ filename }) => filename) });
}

export function deleteRemoved({ seen, shown }: EventEdit): Promise<void> {
  return deleteUnused(withoutFiles(seen.attaches, shown.attaches), seen.from);
}

export function discardNew({ seen, shown }: EventEdit): Promise<void> {
  const inDrafts = Object.values(selectDrafts() ?? {}).flatMap(({ attaches }) => attaches);
  return deleteUnused(withoutFiles(shown.attaches, [...seen.attaches, ...inDrafts]), seen.from);
}
