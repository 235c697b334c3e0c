/*
 * Sends a form's statistics and picks the prefix for their names.
 */
import type { VexorParams } from '@/foundation/page';
import { ERadarTFeatures, getVexor } from '@/telemetry/radar';

interface FormRadar {
  label: string;
  params?: VexorParams;
  ga?: boolean | string;
}

export type SendRadar = (radar: FormRadar) => void;

export const sendRadar: SendRadar = ({ label, params, ga }) => getVexor().send(label, params, ga);

/** What the names of a form's statistics begin with. */
export function getRadarFormKind(mode: string | null | undefined): string {
  // Any mode but 'create', null and undefined included, counts as editing.
  return mode === 'create' ? ERadarTFeatures.CREATE_FORM : ERadarTFeatures.EDIT_FORM;
}
