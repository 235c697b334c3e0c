/*
 * Lists the files of an invitation letter and lets them be opened or downloaded through the mail
 * service, with the same error toast when either fails. The list gets no handler for removal.
 * Offline it is disabled if the configuration asks for it.
 */
import { memo } from 'react';
import { useIsOffline } from '@/client/network';
import type { InviteAttachesRowProps } from '@/components/event-form';
import type { InviteAttach } from '@/components/form-model';
import {
  INVITE_MESSAGE_ATTACHES_DISABLE_UI_IN_OFFLINE,
  INVITE_MESSAGE_ATTACHES_DOWNLOAD_ENABLED,
} from '@/config/constants';
import { showOpenError } from '../error-toasts';
import { waitUntilShown } from '../files/download-file-by-url';
import { AttachesList, FormFieldAttaches } from '../tiles/attaches-list';
import { MailAttachesService } from './mail-attaches-service';

async function download(attach: InviteAttach): Promise<void> {
  const { ok } = await MailAttachesService.get().downloadAttach({ attach });
  if (ok) await waitUntilShown();
  else showOpenError();
}

export const InviteAttachesList = memo(function InviteAttachesList({
  inviteAttaches,
  onAttachClick,
}: InviteAttachesRowProps) {
  const isOffline = useIsOffline();
  // The path serves as the id of a tile and the name as its filename; the other fields stay, as
  // the handlers pass the whole attach to the service.
  return (
    <FormFieldAttaches>
      <AttachesList
        attaches={inviteAttaches.map((attach) => ({ ...attach, id: attach.path, filename: attach.name }))}
        canDownload={INVITE_MESSAGE_ATTACHES_DOWNLOAD_ENABLED}
        disabled={isOffline && INVITE_MESSAGE_ATTACHES_DISABLE_UI_IN_OFFLINE}
        onAttachClick={(attach, type) => {
          // The parent hears of the click first, even if opening then fails.
          onAttachClick(type);
          if (!MailAttachesService.get().openAttach({ attach }).ok) showOpenError();
        }}
        onAttachDownload={download}
      />
    </FormFieldAttaches>
  );
});
