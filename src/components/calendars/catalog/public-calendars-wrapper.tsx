/*
 * Fetches the catalogue of public calendars and frames the catalogue view that comes in as
 * children. The children appear once three things hold: the catalogue is no longer loading, the
 * path in the address has reached the store, and the calendars the user already has are stored as
 * the selection. Until then a skeleton stands in, and a stuck or empty load gives a stub with a
 * retry button. The footer's save state is shared: it locks the ticks, feeds the guard on unsaved
 * changes and drives the footer itself.
 */
import { once } from 'es-toolkit';
import { type ComponentProps, useEffect } from 'react';
import { onRetryTime, useIsStuck } from '@/client/network';
import { noop } from '@/foundation/functions';
import { formatMessage } from '@/foundation/messages';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { classNames } from '@/kit';
import { getSearchParams, useHoldUnsaved } from '@/navigation';
import { EmptyStateStub, MASCOT_IMAGES, MascotVariant, SkeletonList } from '@/ui/elements';
import { useInitializationAnalytics } from '@/ui/native';
import styles from './catalog.module.css';
import { fetchPublicCalendarsState, resetUnsavedChanges } from './catalog-actions';
import { joinCatalogPath } from './catalog-node';
import { messages } from './messages';
import { PublicCalendarsFooter } from './public-calendars-footer';
import { selectCurrentCategory, selectSaveStatus } from './public-calendars-state';
import { useRestoreCatalogPath } from './use-catalog-path';
import { useInitSelectedPublicCalendars } from './use-init-selected-public-calendars';
import { usePublicCalendarsFooterActions } from './use-public-calendars-footer-actions';

interface PublicCalendarsWrapperProps extends ComponentProps<'div'> {
  /** It stands in the settings, where the ticks can also be taken back. */
  isNewWeb?: boolean;
  onSaved?: () => void;
}

/**
 * A rejection is swallowed because the component learns of failure from the store, through
 * `isEmpty` and `isLoading`. The retry button and the retry timer use this form, which may run
 * again.
 */
const fetchCatalog = () => void fetchPublicCalendarsState().catch(noop);
/**
 * Mounting the catalogue a second time does not fetch it again, even if the first fetch failed;
 * repeats come only from the retry paths.
 */
const fetchCatalogOnce = /* @__PURE__ */ once(fetchCatalog);

function useAnchor(isReady: boolean): void {
  useEffect(() => {
    // The target exists only after the skeleton has given way to the children, hence the wait for
    // `isReady`. An anchor that matches no element is ignored.
    const { anchor } = getSearchParams();
    // A link to it would overwrite the hash, in which the route lives.
    if (isReady && anchor) document.getElementById(anchor)?.scrollIntoView();
  }, [isReady]);
}

/** Loads the catalogue, and keeps the buttons that save its ticks. */
export function PublicCalendarsWrapper({
  isNewWeb = false,
  onSaved,
  children,
  className,
  ...rest
}: PublicCalendarsWrapperProps) {
  const { isEmpty, isLoading, isTutorialMode, isNeedToSave, isSkip } =
    useGlobalStateSelector(selectSaveStatus);
  const { category } = useGlobalStateSelector(selectCurrentCategory);
  const { isPathFixed } = useRestoreCatalogPath();
  const isSelectionStored = useInitSelectedPublicCalendars();
  const footerActions = usePublicCalendarsFooterActions(isTutorialMode, onSaved);
  const isReady = !isLoading && isPathFixed && isSelectionStored;
  const isStuck = useIsStuck(isLoading, { isOnDevice: false });
  // A load that ended with nothing in it counts as a failure, not as an empty catalogue.
  const hasFailed = isReady && isEmpty;

  useEffect(() => {
    fetchCatalogOnce();
    return () => void resetUnsavedChanges();
  }, []);
  // The value `onRetryTime` returns serves as the effect's cleanup, so automatic retries end when
  // the catalogue arrives or the component goes.
  useEffect(() => (hasFailed ? onRetryTime(fetchCatalog) : undefined), [hasFailed]);
  useInitializationAnalytics({
    successCondition: isReady && !isEmpty,
    failureCondition: isStuck || hasFailed,
  });
  useAnchor(isReady);
  useHoldUnsaved(isNeedToSave, footerActions.isSaving);

  // A stuck load must pass this check although it is still not ready, or the skeleton would stay
  // and the retry button below would never be reached.
  if (!isReady && !isStuck)
    return <SkeletonList className={styles.skeleton} count={3} lines={2} withAvatar />;
  if (isStuck || isEmpty) {
    return (
      <EmptyStateStub
        flexGrow
        paddingX
        title={formatMessage(messages.failed)}
        buttonText={formatMessage(messages.retry)}
        onButtonClick={fetchCatalog}
        mascotVariant={MascotVariant.WITH_ROLLING_EYES}
        mascotImgOverrides={{ light: MASCOT_IMAGES['mascot-with-rolling-eyes-light-gray'] }}
      />
    );
  }

  // In the tutorial the footer stays even with no tick changed, since the user still has to save
  // or skip to get on.
  return (
    <div {...rest} className={classNames(styles.wrapper, className)}>
      {/* Each category opens at its top. */}
      <div key={joinCatalogPath(category.path)} className={styles.scroller}>
        {/* A tick made during a save would be neither in it nor left to be saved. */}
        <fieldset disabled={footerActions.isSaving} className={styles.ticks}>
          {children}
        </fieldset>
      </div>
      {(isNeedToSave || isTutorialMode) && (
        <PublicCalendarsFooter {...footerActions} isNewWeb={isNewWeb} isSkipButton={!isNewWeb && isSkip} />
      )}
    </div>
  );
}
