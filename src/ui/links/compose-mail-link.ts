import { DISABLE_ZUNTAL_PROTOCOL, EMAIL_URL, ENABLE_LEGACY_EMAIL_DEEPLINK } from '@/config/constants';
import { isString } from '@/foundation/guards';
import { ZuntalBridgeService } from '@/storage/bridge';

function buildQuery(recipients: readonly string[], subject?: string): string {
  const to = `to=${encodeURIComponent(recipients.join(','))}`;
  return subject ? `${to}&subject=${encodeURIComponent(subject)}` : to;
}

/** The composer of the mail's web interface. */
function generateSendEmailUrl(
  host: string | { hostName: string; protocol?: string },
  recipients: readonly string[],
  subject?: string,
): string {
  const { hostName, protocol } = isString(host) ? { hostName: host, protocol: 'https' } : host;
  return `${protocol ? `${protocol}://` : ''}${hostName}/compose/?${buildQuery(recipients, subject)}`;
}

/** A new letter to these people: in the messenger's own mail where the messenger hosts the page. */
export function buildComposeMailLink(emails: readonly string[], subject?: string): string {
  if (DISABLE_ZUNTAL_PROTOCOL || !ZuntalBridgeService.get().exists) {
    return generateSendEmailUrl(EMAIL_URL, emails, subject);
  }
  const composer = ENABLE_LEGACY_EMAIL_DEEPLINK ? '?path=compose&' : '/compose?';
  return `zuntal://miniapp/mail${composer}${buildQuery(emails, subject)}`;
}
