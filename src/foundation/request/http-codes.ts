/** Names that callers test answers by; the misspelt one of 503 is among them. */
export const HTTP_CODE_MAP: Readonly<Record<number, string>> = {
  102: 'processing',
  200: 'ok',
  201: 'created',
  202: 'accepted',
  203: 'non_authoritative',
  204: 'no_content',
  205: 'reset_content',
  206: 'partial',
  207: 'multi-status',
  208: 'already_reported',
  226: 'im_used',
  301: 'move',
  304: 'notmodified',
  400: 'invalid',
  401: 'unauthorized',
  402: 'payment_required',
  403: 'denied',
  404: 'notfound',
  406: 'unacceptable',
  407: 'proxy_authentication_required',
  408: 'timeout',
  409: 'conflict',
  412: 'precondition_failed',
  416: 'range_not_satisfiable',
  417: 'expectation_failed',
  422: 'unprocessable',
  423: 'locked',
  424: 'failed_dependency',
  426: 'upgrade_required',
  429: 'many_requests',
  449: 'retry_with',
  451: 'unavailable_for_legal_reasons',
  500: 'fail',
  501: 'not_implemented',
  503: 'unavaliable',
  507: 'insufficient',
};

/**
 * Turns a table from code to name into one from name to code: 404 with 'notfound' becomes
 * 'notfound' with 404. Names should be unique, because a repeated one keeps only its last code,
 * and integer keys are listed in ascending order, so the highest code would win. A name that is
 * not in the table reads as `undefined`, although the type promises a number.
 */
export function reverseCodes(codes: Readonly<Record<number, string>>): Readonly<Record<string, number>> {
  // Object keys come back as strings, so '404' has to be made a number again.
  return Object.fromEntries(Object.entries(codes).map(([code, name]) => [name, Number(code)]));
}

/** @public */
export const HTTP_STATUS_MAP = reverseCodes(HTTP_CODE_MAP);
