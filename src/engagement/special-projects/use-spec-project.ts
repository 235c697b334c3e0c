/*
 * Reads the campaign's name from the address and tells whether it is the one asked about, adding
 * its settings if so. The result keeps its identity until the name or the question changes.
 */
import { useMemo } from 'react';
import { useSearchParams } from 'react-router';
import { SPEC_PROJECT, SPEC_PROJECT_INFO } from '@/config/constants';
import { SPEC_PROJECT_PARAM, type SpecProjectKind } from './special-project';

export interface SpecProject {
  /** The address names the campaign that was asked about. */
  isSpecProject: boolean;
  specProject: string | undefined;
  specProjectSettings?: Readonly<Record<string, unknown>>;
}

export function useSpecProject(kind?: SpecProjectKind): SpecProject {
  const [searchParams] = useSearchParams();
  // A missing parameter, an empty one and a switched-off SPEC_PROJECT all end as undefined.
  const specProject = (SPEC_PROJECT && searchParams.get(SPEC_PROJECT_PARAM)) || undefined;

  return useMemo(() => {
    // Without a `kind` nothing matches, but the name is still passed on.
    if (!kind || specProject !== kind) return { isSpecProject: false, specProject };
    return { isSpecProject: true, specProject, specProjectSettings: SPEC_PROJECT_INFO[kind] };
  }, [kind, specProject]);
}
