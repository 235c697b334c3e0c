import { removeScriptTagXssInJson } from '../../templates';
import type { ParvoServerResponse } from '../context';

/** The engine learns no content type, so the answer must be harmless when a browser takes it for a document. */
export function endWithJson(resp: ParvoServerResponse, value: unknown, indent?: number): void {
  resp.write(removeScriptTagXssInJson(JSON.stringify(value, null, indent)));
  resp.end();
}
