/*
 * Gathers the events that the attachments send to the statistics, so that their names and payloads
 * stand in one place. getVexor is called at each sending, not when the module loads.
 */
import type { EventURI } from '@/client/graphql/documents';
import { coreLoggerDispatchKnownError } from '@/foundation/page';
import { getVexor } from '@/telemetry/radar';
import { getFileExtension } from './files/file-name';

/**
 * Of the file name just the extension is sent, and an empty string if there is none.
 */
const describeFile = (name: string) => ({ dwh: { ext: getFileExtension(name) ?? '' } });

export const attachAnalytics = {
  sendAttachUpload: (name: string) => getVexor().send('calendar_attach_upload_web', describeFile(name)),
  sendBadCloudInfo: (error: unknown) =>
    getVexor().send('bad-cloud-info', { rlog: 'bad-cloud-info', rlog_message: { error } }),
  sendShowLicensePopup: () => getVexor().send('show-license-popup'),
  sendAttachBodyTooBig: () => getVexor().send('attach_error_body_too_big'),
  sendAttachDownload: () => getVexor().send('att_dwnld'),
  // Goes two ways: counted in the statistics, and logged with the error itself.
  sendAttachDownloadError(error: unknown) {
    getVexor().send('att_dwnld_err');
    coreLoggerDispatchKnownError('att_dwnld_err', error);
  },
  sendAttachViewing: (name: string) => getVexor().send('calendar_attach_viewing_web', describeFile(name)),
  // An event without a URI is reported as "created_event".
  sendAttachBadUrl: (eventUri?: EventURI) =>
    getVexor().send('attach_bad_url', {
      rlog: 'attach_bad_url',
      rlog_message: { eventUid: eventUri ?? 'created_event' },
    }),
};
