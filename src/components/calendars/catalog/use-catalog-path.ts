import { useEffect, useState } from 'react';
import { useSearchParams } from 'react-router';
import { useGlobalStateSelector, useLatestCallback } from '@/foundation/state/react';
import { PUBLIC_CALENDARS_PATH_PARAM } from '@/ui/state';
import { setSelectedPath } from './catalog-actions';
import { CATALOG_PATH_SEPARATOR, findCatalogNode, joinCatalogPath } from './catalog-node';
import { publicCalendarsState, selectCatalogStatus, selectParentFolder } from './public-calendars-state';

/** Walking the catalogue changes only the address, so that a reload comes back to the same place. */
export function useCatalogPathParam() {
  const [searchParams, setSearchParams] = useSearchParams();

  const updatePathGetParam = useLatestCallback(
    (path: readonly string[], { replace = false }: { replace?: boolean } = {}) => {
      const params = new URLSearchParams(searchParams);
      if (path.length > 0) params.set(PUBLIC_CALENDARS_PATH_PARAM, joinCatalogPath(path));
      else params.delete(PUBLIC_CALENDARS_PATH_PARAM);
      setSearchParams(params, { replace });
    },
  );

  return { updatePathGetParam, updatePathGetParamBack: () => updatePathGetParam(selectParentFolder().path) };
}

/** Has the store follow the address. */
export function useRestoreCatalogPath() {
  const { updatePathGetParam, updatePathGetParamBack } = useCatalogPathParam();
  const { isLoading, isEmpty } = useGlobalStateSelector(selectCatalogStatus);
  const wanted = useSearchParams()[0].get(PUBLIC_CALENDARS_PATH_PARAM) ?? '';
  const [isPathFixed, setIsPathFixed] = useState(false);

  useEffect(() => {
    if (isLoading) return;
    const node = findCatalogNode(
      publicCalendarsState.get().tree,
      wanted ? wanted.split(CATALOG_PATH_SEPARATOR) : [],
    );
    void setSelectedPath(node.path).then(() => setIsPathFixed(true));
    // In the wrong address's place, or "back" would lead to it again. A catalogue that failed to load proves nothing.
    if (!isEmpty && joinCatalogPath(node.path) !== wanted) updatePathGetParam(node.path, { replace: true });
  }, [isLoading, isEmpty, wanted, updatePathGetParam]);

  return { updatePathGetParam, updatePathGetParamBack, isPathFixed };
}
