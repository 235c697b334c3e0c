/*
 * Shows the tutorial as a full page, both to new users and from the settings. The settings=true
 * search parameter tells the two apart and changes the back button, the sidebar and the footer.
 * The lists come from the selection hook, and the ticks live in the tutorial component.
 */
import { useLocation } from 'react-router';
import { Footer, useWaitingLook } from '@/components/event-form';
import { TUTORIAL_TEST_IDS } from '@/components/form-model';
import { formatMessage } from '@/foundation/messages';
import { Button } from '@/kit';
import { getSearchParams, TUTORIAL_TITLE } from '@/navigation';
import { useSteering } from '@/ui/modals';
import {
  TitledNativeRoute,
  useBackPress,
  useInitializationAnalytics,
  useNativeToolbarLayout,
  useSidebarToggle,
} from '@/ui/native';
import { getTestIdProps } from '@/ui/test-attributes';
import { goBackFromSettings } from '../settings-navigation';
import { messages } from './messages';
import { Tutorial, type TutorialFooterProps } from './tutorial';
import { useSkipTutorial } from './use-leave-tutorial';
import { usePublicCalendarsSelection } from './use-public-calendars-selection';

const toolbarRoute = new TitledNativeRoute('tutorial', { title: TUTORIAL_TITLE });

export default function TutorialPage() {
  const isFromSettings = getSearchParams(useLocation().search).settings === 'true';
  const selection = usePublicCalendarsSelection();
  const skip = useSkipTutorial();
  const steer = useSteering();
  const hasCalendars = selection.publicCalendars.length > 0;

  // From the settings, back returns there. Otherwise it counts as a skip, which has to complete
  // the tutorial before leaving.
  useBackPress(false, () => steer(isFromSettings ? goBackFromSettings : () => void skip()));
  useSidebarToggle({ enableToggle: isFromSettings });
  useNativeToolbarLayout(toolbarRoute);
  // The selection gives an empty list while loading, so neither condition holds until then;
  // afterwards exactly one does.
  useInitializationAnalytics({
    successCondition: hasCalendars,
    failureCondition: !selection.loading && !hasCalendars,
  });

  return (
    <Tutorial
      {...selection}
      text={formatMessage(messages.pageText)}
      renderFooter={(footer) => (
        <TutorialFooter {...footer} isSaveButton={isFromSettings || footer.isSaveButton} />
      )}
    />
  );
}

function TutorialFooter({
  classes,
  isSaveButton,
  isSaveable,
  isBusy,
  onClickSave,
  onClickHide,
}: TutorialFooterProps) {
  // From the settings the button is for saving even with no changes, and an empty list disables
  // it. A new user without changes gets a skip button, which stays usable when the list has failed
  // to load.
  const look = useWaitingLook({
    loading: isBusy,
    disabled: isBusy || (isSaveButton && !isSaveable),
    children: formatMessage(isSaveButton ? messages.save : messages.skip),
  });
  return (
    <Footer className={classes}>
      <Button
        size="l"
        appearance="accent-invariable"
        stretched
        onClick={isSaveButton ? onClickSave : onClickHide}
        {...getTestIdProps(isSaveButton ? TUTORIAL_TEST_IDS.finish : TUTORIAL_TEST_IDS.skip)}
        {...look}
      />
    </Footer>
  );
}
