/*
 * Draws the form of a task: the title on top, a scrolling body with time, attendees and
 * description below it, and a footer when the task may be edited. TaskForm passes its props on
 * whole to TaskFormBody, so title and fields show the same localCurrentFormState. The fields write
 * back through the debounced setter, while the title goes through handleEventTitleChange. The
 * single piece of state kept here is whether the body may scroll.
 */
import { useRef, useState } from 'react';
import { AttendeesField } from '@/components/attendees';
import { FormCross } from '@/components/controls';
import { useEventFormState } from '@/components/form-services';
import { EventFormFocusField } from '@/config';
import { FORMATTED_EVENT_DESCRIPTION_ENABLED } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { getTestIdProps } from '@/ui/test-attributes';
import { DateTimeFormField, DateTimeRangeField } from '../date-time/date-time-range-field';
import { useDescriptionVisibility } from '../description/description-hooks';
import { FormattedDescriptionField } from '../description/formatted-description-field';
import type { FormLayoutProps } from '../frame/form-layout-props';
import { FormBody, FormScroll, FormSection, TitledRows } from '../layout/containers';
import { messages } from '../messages';
import { EventFormTitle } from '../title/event-form-title';
import { TaskFormFooter } from './task-form-footer';

/**
 * Built from the shared FormLayoutProps, with three fixed choices for a task: attendees are told
 * the entity type "task", and the description is shown without its toolbar and without the note
 * and board blocks.
 */
function TaskFormBody({
  mode,
  access,
  formRef,
  isEditable,
  localCurrentFormState,
  setLocalCurrentFormStateWithDebounce,
}: FormLayoutProps) {
  // Shared by the scroll container and AttendeesField, which thereby refer to one and the same
  // element. It is null until the container has mounted.
  const scrollableRef = useRef<HTMLElement>(null);
  // DateTimeRangeField gets the setter as handleScrollChange and can hold the body still, then
  // release it. It has to release it itself, as nothing else here sets the flag back to true.
  const [isScrollEnabled, setIsScrollEnabled] = useState(true);
  // The description needs both this flag and the constant to be on. Its FormSection is rendered
  // either way and is then just empty.
  const { isDescriptionVisible } = useDescriptionVisibility(isEditable);
  return (
    <FormScroll isEnabled={isScrollEnabled} scrollableRef={scrollableRef}>
      <FormBody {...getTestIdProps('task-form-body')}>
        <FormSection>
          <DateTimeFormField readOnly={!isEditable}>
            <DateTimeRangeField
              currentFormState={localCurrentFormState}
              setCurrentFormState={setLocalCurrentFormStateWithDebounce}
              readOnly={!isEditable}
              handleScrollChange={setIsScrollEnabled}
            />
          </DateTimeFormField>
        </FormSection>
        <FormSection>
          <AttendeesField
            currentFormState={localCurrentFormState}
            setCurrentFormState={setLocalCurrentFormStateWithDebounce}
            mode={mode}
            access={access}
            entityType="task"
            scrollableRef={scrollableRef}
            overlayContainerRef={formRef}
          />
        </FormSection>
        <FormSection>
          {isDescriptionVisible && FORMATTED_EVENT_DESCRIPTION_ENABLED && (
            <FormattedDescriptionField
              mode={mode}
              description={localCurrentFormState.description}
              setCurrentFormState={setLocalCurrentFormStateWithDebounce}
              isEditable={isEditable}
              visibleNoteBlock={false}
              visibleBoardBlock={false}
              isToolbarEnabled={false}
            />
          )}
        </FormSection>
      </FormBody>
    </FormScroll>
  );
}

/**
 * The cross appears if the caller gave onCloseForm, the footer if the form is editable. The event
 * reaches the footer in "edit" mode alone; in other modes the footer gets undefined.
 */
export function TaskForm(props: FormLayoutProps) {
  // The title takes the focus when the form state names it as the field to focus, so a form opened
  // for another field does not pull the cursor here.
  const { autoFocusField } = useEventFormState();
  return (
    <>
      {props.onCloseForm && <FormCross onClick={props.onCloseForm} />}
      <TitledRows>
        <EventFormTitle
          formKind="task"
          mode={props.mode}
          value={props.localCurrentFormState.title}
          placeholder={formatMessage(messages.taskPlaceholder)}
          autoFocus={autoFocusField === EventFormFocusField.title}
          isEditable={props.isEditable}
          onChange={props.handleEventTitleChange}
          onEnter={props.onTitleEnter}
          onSymbolCounterValidStateChange={props.onSymbolCounterValidStateChange}
        />
        <TaskFormBody {...props} />
      </TitledRows>
      {props.isEditable && (
        <TaskFormFooter
          event={props.mode === 'edit' ? props.event : undefined}
          handleSubmit={props.handleSubmit}
          onDeleteSuccess={props.onDeleteSuccess}
          onDeleteError={props.onDeleteError}
          deletionRoads={props.deletionRoads}
        />
      )}
    </>
  );
}
