import { isBundleOrSuperapp } from '@/config';
import { compactParams } from '@/foundation/links';

/** The parameter of the address by which a partner's link names its campaign. */
export const SPEC_PROJECT_PARAM = 'specProject';

export const SpecProjectKind = { GPT: 'gpt', RGD: 'rgd', ZIRE: 'zire' } as const;
export type SpecProjectKind = (typeof SpecProjectKind)[keyof typeof SpecProjectKind];

export function hasSpecProject<R extends { specProject?: unknown }>(
  record: R,
): record is R & { specProject: NonNullable<R['specProject']> } {
  const { specProject } = record;
  return specProject !== undefined && specProject !== null && specProject !== '';
}

/** The metrics of a create form that a campaign's link opened. */
export function getSpecProjectPrefill(specProject: string): Record<string, unknown> {
  return compactParams<unknown>({
    utmMetrics: { utmSource: 'special_project', utmMedium: specProject, utmCampaign: 'landing' },
    create: { createContent: specProject },
    createContent: isBundleOrSuperapp() ? specProject : undefined,
  });
}
