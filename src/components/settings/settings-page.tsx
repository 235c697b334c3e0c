/*
 * Puts the settings page together and connects it to navigation, the native toolbar and analytics.
 * The active tab decides whether SettingsDock holds the list of sections or the content of one.
 * The content's element is passed to useExpandOnScroll, whose callback sets the flag that
 * SettingsDock shows.
 */
import { type Ref, useCallback, useMemo, useState } from 'react';
import { setTimezone } from '@/client/models';
import { SETTINGS_TAB_OPEN } from '@/config/settings-tab';
import { useGlobalActionDispatch } from '@/foundation/state/react';
import { classNames } from '@/kit';
import { hasUnsaved, useHoldUnsaved } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { PageSkeleton } from '@/ui/elements';
import {
  TitledNativeRoute,
  useBackPress,
  useInitializationAnalytics,
  useNativeToolbarLayout,
} from '@/ui/native';
import { SETTINGS_TEST_IDS, type SettingsTabId } from '@/ui/state';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './settings.module.css';
import { SettingsDock } from './settings-dock';
import { getSettingsSectionComponent, getSettingsSectionTitle } from './settings-sections';
import { SettingsSidebar } from './settings-sidebar';
import { useExpandOnScroll } from './use-expand-on-scroll';
import {
  closesWithSettings,
  useOpenSettingsFromUrl,
  useSettingsNavigation,
  useSettingsRedirect,
  useSettingsState,
} from './use-settings-navigation';

function useSettingsToolbar(activeTab: SettingsTabId): void {
  const title = getSettingsSectionTitle(activeTab);
  // The memo keeps one route object per title, so a render with the same title hands the hook the
  // same object.
  useNativeToolbarLayout(useMemo(() => new TitledNativeRoute('settings', { title }), [title]));
}

export default function Settings() {
  const { isOpen, activeTab } = useSettingsState();
  const { backSettings } = useSettingsNavigation();
  // Just the loading flag is used here; the time zone section starts the request itself.
  const [, { loading: isZoneOnItsWay }] = useGlobalActionDispatch(setTimezone);
  const [isExpanded, setIsExpanded] = useState(false);
  // Kept in state rather than in a ref object, so that mounting the content causes a render and
  // the scroll hook receives the element. It is null while the list is shown.
  const [content, setContent] = useState<HTMLElement | null>(null);
  const isList = activeTab === SETTINGS_TAB_OPEN;

  const onExpand = useCallback(() => {
    getVexor().sendToVexor('settings_expand');
    // Nothing here sets this back, so the page stays expanded until it is unmounted.
    setIsExpanded(true);
  }, []);

  useInitializationAnalytics();
  useSettingsRedirect();
  // The web view would take the request along.
  useHoldUnsaved(isZoneOnItsWay && closesWithSettings(activeTab));
  // The condition is a function, so unsaved work is looked up when the hook asks and not fixed at
  // render.
  useBackPress(() => closesWithSettings(activeTab) && !hasUnsaved(), backSettings);
  useSettingsToolbar(activeTab);
  useOpenSettingsFromUrl();
  useExpandOnScroll({
    target: content,
    isAllowed: activeTab !== 'apperance-settings',
    isOpen,
    isExpanded,
    onExpand,
  });

  return (
    <SettingsDock isExpanded={isExpanded}>
      {isList ? <SettingsSidebar /> : <SettingsContent ref={setContent} activeTab={activeTab} />}
    </SettingsDock>
  );
}

function SettingsContent({ ref, activeTab }: { ref: Ref<HTMLDivElement>; activeTab: SettingsTabId }) {
  // A tab without a component shows the skeleton alone. The capital letter is needed for JSX to
  // treat the variable as a component.
  const Section = getSettingsSectionComponent(activeTab);
  return (
    <div
      ref={ref}
      className={classNames(styles.column, styles.scroller)}
      data-active={activeTab}
      {...getTestIdProps(SETTINGS_TEST_IDS.CONTENT)}
    >
      {Section && <Section />}
      <PageSkeleton />
    </div>
  );
}
