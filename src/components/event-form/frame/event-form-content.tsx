import { FormCross } from '@/components/controls';
import { getMlEventKind } from '@/components/form-model';
import { isMlEvent, useEventFormState } from '@/components/services';
import { EventFormFocusField, EventFormVersion, MlEventKind } from '@/config';
import { BUTTON_ML_EVENT_TRAVEL, SHORT_FORM_OPEN_BUTTON_VERSION, SPEC_PROJECT } from '@/config/constants';
import { hasSpecProject } from '@/engagement/special-projects';
import { formatMessage } from '@/foundation/messages';
import { EventFormBody } from '../body/event-form-body';
import { ButtonMLEventTravel } from '../layout/button-ml-event-travel';
import { messages } from '../messages';
import { EventFormTitle } from '../title/event-form-title';
import type { FormLayoutProps } from './form-layout-props';
import { ShortFormTabs } from './short-form-tabs';

export function EventFormContent(props: FormLayoutProps) {
  const { localCurrentFormState: state, onCloseForm, handleSubmit, renderFooter } = props;
  const { initialFormState, autoFocusField } = useEventFormState();
  const isSpecProject = SPEC_PROJECT && hasSpecProject(state);
  const hasTabs =
    props.isCanShowShortForm && SHORT_FORM_OPEN_BUTTON_VERSION === EventFormVersion.VERSION_THREE;
  const isTrip =
    isMlEvent(state.eventSource) && getMlEventKind(initialFormState.mlData) === MlEventKind.TRAVEL;

  return (
    <>
      {onCloseForm && <FormCross onClick={onCloseForm} />}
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
      <EventFormBody {...props} />
      {renderFooter ? renderFooter({ handleSubmit }) : props.footer}
    </>
  );
}
