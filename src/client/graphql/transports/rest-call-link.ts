import { RestLink } from 'apollo-link-rest';
import { API_PREFIXES } from '@/client/http';
import { CLOUD_URL, NOTES_API_URL, OAUTH_URL, ZUNTAL_API_URL } from '@/config/constants';
import { isHttpClientError, isTokenErrorResponse, type RestResultLike } from '@/foundation/errors';
import { isUnderAddress } from '@/foundation/links';
import { formBody, rawFile } from './body-serializers';
import { fetchViaOAuthClient } from './fetch-via-oauth-client';

type TokenErrorTest = (result: RestResultLike) => boolean;

const CALL_ROOM_PATH = '/calls/api/v1/room';

/** These take the token in the header, all others among the data. */
function takesHeader(url: string): boolean {
  const services = [CLOUD_URL, NOTES_API_URL].filter(Boolean);
  return url.includes(CALL_ROOM_PATH) || services.some((service) => isUnderAddress(url, service));
}

function isRefusedWith(status: number): TokenErrorTest {
  return ({ error }) => isHttpClientError(error) && error.response?.status === status;
}

/** Some services also refuse for reasons that a new token does not change. */
function getTokenErrorTest(url: string): TokenErrorTest {
  if (url.includes(CALL_ROOM_PATH)) return isRefusedWith(401);
  if (url.includes(`${API_PREFIXES.PRIVATE_API}/check_cloud`)) return isRefusedWith(403);
  return isTokenErrorResponse;
}

/** Turns the field with the `rest` directive into a request. The signal gives that request up. */
export function createRestCallLink(signal?: AbortSignal): RestLink {
  return new RestLink({
    uri: OAUTH_URL,
    endpoints: { base: OAUTH_URL, zuntal: ZUNTAL_API_URL, cloud: CLOUD_URL, notes: NOTES_API_URL },
    bodySerializers: { formBody, rawFile },
    fieldNameNormalizer: (name) => name.replaceAll('-', '_'),
    customFetch: (request, init) => {
      const url = String(request);
      const authorizationType = takesHeader(url) ? 'header' : 'param';
      return fetchViaOAuthClient(
        { ...init, signal },
        { isTokenError: getTokenErrorTest(url), authorizationType, url },
      );
    },
  });
}
