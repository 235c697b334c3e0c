import { getSsrProps } from '@/config';
import { getMember, isString } from '@/foundation/guards';
import { fetchSilentToken } from '@/storage/services/silent-sign-on';
import { AppLogger } from '@/telemetry/logger';

const tokenPath = ['props', 'pageOptions', 'pageTemplateExtraParams', 'actToken'];

function readActToken(ssrData: unknown): string | null {
  const token = tokenPath.reduce((owner, key) => getMember(owner, key), ssrData);
  return isString(token) && token ? token : null;
}

/** The token against forged sign-ons: this page's own, or that of a page which the server renders for it. */
export async function getAuthCSRFToken(): Promise<string | null> {
  return (
    readActToken({ props: getSsrProps() }) ??
    fetchSilentToken({
      url: '/?passthrough=1&wv=1&need_silent=1',
      selector: 'script#__SSR_DATA__[type="application/json"], #__SSR_DATA__',
      extract: readActToken,
      onError: (error) => AppLogger.get().tracer.error(error, 'get-auth-csrf-token'),
    })
  );
}
