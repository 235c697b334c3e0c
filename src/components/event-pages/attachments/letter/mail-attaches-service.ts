/*
 * Opens or downloads what lies in the mailbox: a letter, or a file of it. hasMailApp picks the
 * route for opening, either a portal link handed to the bridge or a web address given to openLink,
 * while a download first asks the mail API for an address. The opening or download itself runs
 * inside attempt, which turns a throw into a logged failure, so callers read the outcome from the
 * result.
 */
import { once } from 'es-toolkit';
import { MailApiService } from '@/client/rest';
import { getCurrentUserEmail } from '@/client/user';
import type { InviteAttach, InviteMessage } from '@/components/form-model';
import { getPlatformName, MobilePlatform } from '@/config';
import {
  CLOUD_MAIL_ATTACHES_URL,
  EMAIL_URL,
  INVITE_MESSAGE_PORTAL_DEEPLINK_DISABLED,
  IOS_ICS_MESSAGES_AND_ATTACHES,
} from '@/config/constants';
import { CoreError, errorResult, okResult, type Result } from '@/foundation/errors';
import { buildUrl } from '@/foundation/links';
import { MailCoreBridge } from '@/storage/bridge';
import { AppLogger } from '@/telemetry/logger';
import { openLink } from '@/ui/links';
import { downloadFileByUrl } from '../files/download-file-by-url';

type Outcome = Result<null, CoreError>;

function hasMailApp(): boolean {
  // The switch wins over the platform: when it is set, Android gets web links too.
  if (INVITE_MESSAGE_PORTAL_DEEPLINK_DISABLED) return false;
  return getPlatformName() === MobilePlatform.ANDROID || IOS_ICS_MESSAGES_AND_ATTACHES;
}

/** The letter that an event was made from, and that letter's files. They stay in the mailbox. Nothing throws. */
export class MailAttachesService {
  static readonly get = once(() => new MailAttachesService());
  private readonly logger = AppLogger.scope({ tracer: { issueKey: 'mail-attaches' } });

  openInviteMessage({ message: { uidl, threadID, folderID } }: { message: InviteMessage }): Outcome {
    if (hasMailApp()) {
      return this.attempt(
        '[MailAttachesService#_openInviteMessageViaPortalDeeplink] failed to open invite message deeplink',
        () =>
          MailCoreBridge.get().openPopup(
            buildUrl('portal://MailApp/openMessage', { messageID: uidl, threadID, folderID }),
          ),
      );
    }
    // The web address leaves threadID out and repeats the folder: uidl 42 in folder 1 gives the
    // path /1/0:42:1 with folder_id 1.
    return this.attempt(
      '[MailAttachesService#_openInviteMessageViaLink] failed to open invite message link',
      () =>
        this.openWebLink(
          buildUrl(`https://${EMAIL_URL}/${folderID}/0:${uidl}:${folderID}`, { folder_id: folderID }),
        ),
    );
  }

  openAttach({ attach: { path, folderID } }: { attach: InviteAttach }): Outcome {
    if (hasMailApp()) {
      // The part before the first semicolon is the message, and the rest is put back together as
      // the file: 'a;b;c' gives messageID 'a' and attachID 'b;c'. With no semicolon attachID is
      // empty.
      const [messageID, ...rest] = path.split(';');
      return this.attempt(
        '[MailAttachesService#_openAttachViaPortalDeeplink] failed to open mail attach deeplink',
        () =>
          MailCoreBridge.get().openPopup(
            buildUrl('portal://MailApp/openAttach', { folderID, messageID, attachID: rest.join(';') }),
          ),
      );
    }
    // Here the path goes whole and encoded, so that a slash in it does not split the address.
    return this.attempt('[MailAttachesService#_openAttachViaLink] failed to open mail attach link', () =>
      this.openWebLink(
        buildUrl(`${CLOUD_MAIL_ATTACHES_URL}/${encodeURIComponent(path)}`, {
          'folder-id': folderID,
          'x-email': getCurrentUserEmail(),
        }),
      ),
    );
  }

  async downloadAttach({ attach: { path } }: { attach: InviteAttach }): Promise<Outcome> {
    const address = await MailApiService.get().getAttachDownloadUrl({ path, type: 'attach' });
    if (!address.ok) return address;
    const { downloadUrl } = address.data;
    // A good answer may still hold no address; that counts as a failure and is logged as a
    // warning.
    if (downloadUrl) {
      return this.attempt('[MailAttachesService#downloadAttach] Failed to download file', () =>
        downloadFileByUrl(downloadUrl),
      );
    }
    const text = '[MailAttachesService#downloadAttach] Failed to download file. Empty download url';
    this.logger.warn(text);
    return errorResult(new CoreError(text));
  }

  private openWebLink(url: string): void {
    const result = openLink(url);
    this.logger.info('[MailAttachesService#openWebLink] link handed over', { result });
    // openLink reports a refusal as a value; the throw lets attempt turn it into a failed result,
    // so this method has to run inside attempt.
    if (result === 'unsafe') throw new Error('The address was refused');
  }

  private attempt(failureText: string, act: () => void): Outcome {
    try {
      act();
      return okResult(null);
    } catch (cause) {
      // A CoreError is passed on as it is; anything else is wrapped, with the thrown value as its
      // cause.
      const error = CoreError.is(cause) ? cause : new CoreError(failureText, { cause });
      this.logger.error(failureText, { error });
      return errorResult(error);
    }
  }
}
