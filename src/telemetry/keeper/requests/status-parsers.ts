import { hasKey, hasKeys } from '@/foundation/guards';

/** Reads the status that an API gives inside of its answer; nothing when the answer has none. */
export type StatusParser = (response: unknown, ...rest: unknown[]) => unknown;

/** {"status", "body"} */
export const responseRpcLike: StatusParser = (response) =>
  hasKeys(response, 'request', 'data') && hasKeys(response.data, 'status', 'body')
    ? response.data.status
    : undefined;

/** {"code_number"} */
export const responseSwaLike: StatusParser = (response) =>
  hasKeys(response, 'request', 'data') && hasKey(response.data, 'code_number')
    ? response.data.code_number
    : undefined;

/** The first parser that finds a status holds. */
export function combine(...parsers: StatusParser[]): StatusParser {
  return (...args) => {
    for (const parse of parsers) {
      const status = parse(...args);
      if (status) return status;
    }
    return undefined;
  };
}
