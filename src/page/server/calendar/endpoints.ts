import { type ApiHandler, endWithJson, withParvoAPI } from '../pipeline';
import { DOODLE_SLOT_ID, getBuildInfo } from './common-props';

/** The slots that anybody may read. A theme whose widget takes its data from a slot needs the number here. */
const publicSlots: readonly number[] = [DOODLE_SLOT_ID];

export const buildInfoEndpoint: ApiHandler = (_req, resp) => endWithJson(resp, { buildInfo: getBuildInfo() });

export const slotEndpoint = withParvoAPI(({ ctx, req, resp }) => {
  const id = Number(req.params.slot);
  if (publicSlots.includes(id)) return endWithJson(resp, JSON.parse(ctx.slot.get(id) || '{}'));
  resp.statusCode = 404;
  endWithJson(resp, { status: resp.statusCode });
});
