/*
 * Shows the catalogue of public calendars inside the settings, either its root or one category,
 * under a matching header. The selected category state decides which header is drawn, and the
 * button in the category header goes back through the catalogue's path parameter. Once
 * PublicCalendarsWrapper reports a save, leaveSettings closes the settings.
 */
import {
  CurrentCategory,
  PublicCalendarsWrapper,
  selectCurrentCategory,
  useCatalogPathParam,
} from '@/components/calendars';
import { OPEN_IN_NEW_WEBVIEW_ENABLED } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { classNames, IconButton, Title } from '@/kit';
import { Icon24ChevronLeft } from '@/kit/icons';
import { PUBLIC_CALENDARS_TITLE } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { showNativeToast, ToolbarLevel } from '@/ui/native';
import { SETTINGS_TEST_IDS } from '@/ui/state';
import { getTestIdProps } from '@/ui/test-attributes';
import { NOTIFY_COMMON_TEXTS } from '@/ui/toasts';
import { useSettingsNavigation } from '../use-settings-navigation';
import { messages } from './messages';
import styles from './sections.module.css';

export function PublicCalendarsSettings() {
  const { category, isRoot } = useGlobalStateSelector(selectCurrentCategory);
  const { updatePathGetParamBack } = useCatalogPathParam();
  const { closeSettings } = useSettingsNavigation();

  function leaveSettings(): void {
    // The app's menu opens the settings in a pop-up, and a second calendar in there would lead nowhere.
    if (OPEN_IN_NEW_WEBVIEW_ENABLED) {
      // The toast is addressed to the parent level because the pop-up itself is closed by the next
      // call.
      showNativeToast(ToolbarLevel.parent, NOTIFY_COMMON_TEXTS.ChangesSaved);
      MailCoreBridge.get().closePopup();
    }
    // Runs in both cases, so the settings state is closed even where a pop-up has been closed too.
    closeSettings();
  }

  // The two keys make React replace the header instead of reusing one for the other.
  // PublicCalendarsWrapper stands outside the condition, so it stays mounted, along with its
  // state, while the user moves between the root and a category. The category's title stays empty
  // until its data is there.
  return (
    <div className={styles.catalog} {...getTestIdProps(SETTINGS_TEST_IDS.PUBLIC_CALENDARS_SETTINGS_CONTENT)}>
      {isRoot ? (
        <div key="root" className={styles.catalogHeader}>
          <Title
            level="1"
            Component="h2"
            {...getTestIdProps(SETTINGS_TEST_IDS.PUBLIC_CALENDARS_SETTINGS_CONTENT_TITLE)}
          >
            {PUBLIC_CALENDARS_TITLE}
          </Title>
        </div>
      ) : (
        <div key="category" className={classNames(styles.catalogHeader, styles.categoryHeader)}>
          <IconButton
            label={formatMessage(messages.levelUp)}
            onClick={updatePathGetParamBack}
            {...getTestIdProps(SETTINGS_TEST_IDS.PUBLIC_CALENDARS_SETTINGS_CONTENT_CATEGORY_BACK_BUTTON)}
          >
            <Icon24ChevronLeft />
          </IconButton>
          <Title
            level="2"
            Component="h2"
            {...getTestIdProps(SETTINGS_TEST_IDS.PUBLIC_CALENDARS_SETTINGS_CONTENT_CATEGORY_TITLE)}
          >
            {category.data?.name}
          </Title>
        </div>
      )}
      <PublicCalendarsWrapper isNewWeb onSaved={leaveSettings}>
        <CurrentCategory />
      </PublicCalendarsWrapper>
    </div>
  );
}
