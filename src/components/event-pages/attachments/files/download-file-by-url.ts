import {
  BRIDGE_DOWNLOAD_FILE_ENABLED,
  DOWNLOAD_ATTACHES_WITH_HIDDEN_ANCHOR_ENABLED,
} from '@/config/constants';
import { sleep } from '@/foundation/async';
import { CoreError } from '@/foundation/errors';
import { MailCoreBridge } from '@/storage/bridge';
import { hasAllowedProtocol } from '@/ui/links';

const SHOWN_AFTER_MS = 2000;
const FRAME_ID = 'hidden_iframe_for_downloaded_attach';

function downloadByAnchor(url: string): void {
  const anchor = Object.assign(document.createElement('a'), { href: url, download: '', hidden: true });
  document.body.append(anchor);
  anchor.click();
  anchor.remove();
}

/** One for each file, which stays: another address, or taking it away, would end a download that is yet to begin. */
function downloadByFrame(url: string): void {
  document.getElementById(FRAME_ID)?.removeAttribute('id');
  document.body.append(
    Object.assign(document.createElement('iframe'), { id: FRAME_ID, hidden: true, src: url }),
  );
}

/** Throws for an address that a frame or a link of ours would run as a script. */
export function downloadFileByUrl(url: string): void {
  if (!hasAllowedProtocol(url)) throw new CoreError('[downloadFileByUrl] Unsafe download address');
  if (BRIDGE_DOWNLOAD_FILE_ENABLED) MailCoreBridge.get().downloadFile({ url });
  else if (DOWNLOAD_ATTACHES_WITH_HIDDEN_ANCHOR_ENABLED) downloadByAnchor(url);
  else downloadByFrame(url);
}

/** The device shows a download some time after it was given the address. Until then people would tap again. */
export const waitUntilShown = () => sleep(SHOWN_AFTER_MS);
