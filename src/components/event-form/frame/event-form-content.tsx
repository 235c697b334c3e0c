/*
 * Lays out an event from top to bottom: cross, title, optional tabs and trip button, body, footer.
 * The title reads the state as it is at every key, while the body is given the state that
 * `useRestingState` returns. Changes go back through the callbacks that the frame passes in the
 * props.
 */
import { FormCross } from '@/components/controls';
import { getMlEventKind } from '@/components/form-model';
import { isMlEvent, useEventFormState } from '@/components/form-services';
import { EventFormFocusField, MlEventKind } from '@/config';
import { BUTTON_ML_EVENT_TRAVEL, SPEC_PROJECT } from '@/config/constants';
import { hasSpecProject } from '@/engagement/special-projects';
import { formatMessage } from '@/foundation/messages';
import { EventFormBody } from '../body/event-form-body';
import { ButtonMLEventTravel, HAS_SHORT_FORM_TABS, ShortFormTabs } from '../flagged-parts';
import { TitledRows } from '../layout/containers';
import { messages } from '../messages';
import { EventFormTitle } from '../title/event-form-title';
import type { FormLayoutProps } from './form-layout-props';
import { useRestingState } from './use-resting-state';

export function EventFormContent(props: FormLayoutProps) {
  const { localCurrentFormState: state, onCloseForm, handleSubmit, renderFooter } = props;
  const { initialFormState, autoFocusField } = useEventFormState();
  const restingState = useRestingState(state);
  // A special project turns the emoji picker off, even when the page asks for it.
  const isSpecProject = SPEC_PROJECT && hasSpecProject(state);
  // The page and the flag must both allow the tabs.
  const hasTabs = props.isCanShowShortForm && HAS_SHORT_FORM_TABS;
  // The source is read from the current state, but the kind of mail event from the initial one.
  const isTrip =
    isMlEvent(state.eventSource) && getMlEventKind(initialFormState.mlData) === MlEventKind.TRAVEL;

  // In `EventFormBody` the spread must come before `localCurrentFormState`: the other way round,
  // the state from the props would replace the resting one. The cross appears only if the frame
  // passed `onCloseForm`.
  return (
    <>
      {onCloseForm && <FormCross onClick={onCloseForm} />}
      <TitledRows>
        <EventFormTitle
          formKind="event"
          mode={props.mode}
          value={state.title}
          autoFocus={autoFocusField === EventFormFocusField.title}
          isEditable={props.isEditable}
          isConfroom={props.isConfroom}
          isShowEmoji={props.isShowEmoji && !isSpecProject}
          onChange={props.handleEventTitleChange}
          onEnter={props.onTitleEnter}
          onSymbolCounterValidStateChange={props.onSymbolCounterValidStateChange}
        />
        {hasTabs && <ShortFormTabs />}
        {BUTTON_ML_EVENT_TRAVEL && isTrip && (
          <ButtonMLEventTravel text={formatMessage(messages.addTravelCheckList)} />
        )}
        <EventFormBody {...props} localCurrentFormState={restingState} />
      </TitledRows>
      {renderFooter ? renderFooter({ handleSubmit }) : props.footer}
    </>
  );
}
