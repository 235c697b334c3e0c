import { hasKey, hasKeys, isFunction, isNumber, isObject, isString } from '@/foundation/guards';

/** What is known of the browser's request behind an answer. */
export interface ApiRequest {
  status: number;
  statusText: string;
  /** 4 when it is done. */
  readyState: number;
  /** Empty unless the answer is a text. */
  text: string;
  url: string;
  getHeader: (name: string) => string | null;
}

/** Clients keep it in different places, or hand over the request itself. */
function findRequest(subject: unknown): unknown {
  if (hasKey(subject, 'xhr') && subject.xhr) return subject.xhr;
  if (hasKey(subject, 'request') && subject.request) return subject.request;
  return hasKeys(subject, 'status', 'readyState') ? subject : undefined;
}

export function getApiRequest(subject: unknown): ApiRequest | undefined {
  const request = findRequest(subject);
  if (!isObject(request)) return undefined;
  const getText = (name: string) => {
    const value = request[name];
    return isString(value) ? value : '';
  };
  const getNumber = (name: string) => {
    const value = request[name];
    return isNumber(value) ? value : 0;
  };
  const type = getText('responseType');
  return {
    status: getNumber('status'),
    statusText: getText('statusText'),
    readyState: getNumber('readyState'),
    // Reading the text of an answer of another type throws.
    text: type && type !== 'text' ? '' : getText('responseText'),
    url: getText('responseURL'),
    getHeader(name) {
      const value = isFunction(request.getResponseHeader) ? request.getResponseHeader(name) : null;
      return isString(value) ? value : null;
    },
  };
}
