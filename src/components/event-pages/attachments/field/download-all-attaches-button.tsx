/*
 * Draws a link-like button that downloads several files as one archive, with a tooltip whose text
 * is built from the sum of their sizes. A click asks the cloud service for the archive, and the
 * request goes through useSingleRun, whose running flag puts the button into its loading state.
 * Offline, the button and its tooltip are switched off together, if the configuration asks for it
 * and there is more than one file.
 */
import { sumBy } from 'es-toolkit';
import { useIsOffline } from '@/client/network';
import { ATTACHES_DISABLE_UI_IN_OFFLINE } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { useSingleRun } from '@/foundation/state/react';
import { Button } from '@/kit';
import { Icon24Download } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import { CloudAttachesService } from '../cloud/cloud-attaches-service';
import { showArchiveError } from '../error-toasts';
import type { AttachPayload } from '../files/attach-entry';
import { waitUntilShown } from '../files/download-file-by-url';
import { messages } from '../messages';
import { AttachTooltip, getDownloadText } from '../tiles/attach-tooltip';
import styles from './field.module.css';

interface DownloadAllProps {
  attaches: readonly AttachPayload[];
  archiveName: string;
}

export function DownloadAllAttachesButton({ attaches, archiveName }: DownloadAllProps) {
  // A single file may be on the device; an archive is made by the cloud.
  const disabled = useIsOffline() && ATTACHES_DISABLE_UI_IN_OFFLINE && attaches.length > 1;
  const [isRunning, run] = useSingleRun();
  const download = async () => {
    const { ok, error } = await CloudAttachesService.get().downloadAttachesZip({ attaches, archiveName });
    // Awaited inside the run, so that the button goes on loading for two more seconds after a good
    // answer. A failure skips the wait, and its toast is shown at once.
    if (ok) await waitUntilShown();
    else showArchiveError(error);
  };

  return (
    <AttachTooltip
      isEnabled={!disabled}
      text={getDownloadText(sumBy(attaches, ({ size }) => size))}
      testId="download-all-attaches-btn-tooltip"
    >
      <Button
        mode="link"
        appearance="accent"
        size="m"
        before={<Icon24Download width={20} height={20} />}
        disabled={disabled}
        className={styles.link}
        loading={isRunning}
        onClick={() => void run(download)}
        {...getTestIdProps('download-all-attaches-btn')}
      >
        {formatMessage(messages.downloadAll)}
      </Button>
    </AttachTooltip>
  );
}
