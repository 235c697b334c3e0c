import { useImperativeHandle, useRef } from 'react';
import { useAttendeesStoreSync } from '@/components/attendees';
import { getFormKind } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import {
  CALENDAR_TASKS_ENABLED,
  IS_NATIVE_TIME_PICKER,
  IS_TOUCH,
  TRUECONF_PLUGIN_ENABLED,
} from '@/config/constants';
import { classNames } from '@/kit';
import { lazyComponent } from '@/shell/lazy';
import { getTestDataProps, getTestIdProps } from '@/ui/test-attributes';
import type { EventFormProps } from '../event-form-props';
import { CallPluginLink, getFlaggedParts } from '../flagged-parts';
import { useCloseRequest } from '../warnings/use-close-request';
import { EventFormContent } from './event-form-content';
import styles from './frame.module.css';
import { useFieldSetter } from './use-field-setter';
import { useFocusInView } from './use-focus-in-view';
import { useFormFields } from './use-form-fields';
import { useFormSubmit } from './use-form-submit';
import { useValidityReport } from './use-validity-report';

const TaskForm = lazyComponent(async () => (await import('../task/task-form')).TaskForm);
// Choosing the tasks' calendar swaps the layout, which must not blink.
if (CALENDAR_TASKS_ENABLED) void TaskForm.preload();

const flaggedParts = getFlaggedParts();

/**
 * The form of an event or a task. Saving, deleting and leaving belong to the page around it.
 * It waits for the parts that flags add: coming later, they would push its rows about.
 */
export const EventForm =
  flaggedParts.length === 0
    ? EventFormInner
    : lazyComponent(async () => {
        await Promise.all(flaggedParts.map((part) => part.preload()));
        return EventFormInner;
      });

function EventFormInner({ ref, onSubmit, ...props }: EventFormProps) {
  const { mode, submitOnEnter, isExistCross = true } = props;
  const { openEvent, submitBlocks, isValid } = useEventFormState();
  const { state, setState } = useFormFields();
  const formRef = useRef<HTMLFormElement>(null);
  useImperativeHandle<HTMLFormElement | null, HTMLFormElement | null>(ref, () => formRef.current, []);

  useAttendeesStoreSync({ currentFormState: state, setCurrentFormState: setState, mode });
  useFocusInView(formRef);
  const submit = useFormSubmit({ formRef, mode, state, submitOnEnter, onSubmit });
  const requestClose = useCloseRequest(state, props.isClickedOutside);
  const onClose = props.isNeedConfirmPopupBeforeClose ? requestClose : props.onClose;
  const handleEventTitleChange = useFieldSetter(setState, 'title');
  const onSymbolCounterValidStateChange = useValidityReport(mode);

  const isTask = CALENDAR_TASKS_ENABLED && getFormKind(state.calendar.type) === 'task';
  // What is wrong may be in a row that a task lacks: there nobody could see or mend it.
  const staysEvent = useRef(false);
  if (!isTask) staysEvent.current = !isValid;
  const Layout = isTask && !staysEvent.current ? TaskForm : EventFormContent;

  return (
    <form
      ref={formRef}
      id="event-form"
      noValidate
      className={classNames(styles.form, props.className)}
      onSubmit={submit.onFormSubmit}
      onBlur={openEvent.rest}
      aria-busy={submitBlocks.saving}
      {...getTestIdProps(props.testId)}
      {...getTestDataProps({
        'data-is-native-date-picker': IS_TOUCH,
        'data-is-native-time-picker': IS_NATIVE_TIME_PICKER,
      })}
    >
      <div id="event-form-draggable-container" hidden />
      {/* What was typed during a save would be neither in it nor seen to be missing. */}
      <fieldset disabled={submitBlocks.saving} className={styles.fields}>
        <Layout
          {...props}
          formRef={formRef}
          localCurrentFormState={state}
          setLocalCurrentFormStateWithDebounce={setState}
          handleSubmit={submit.handleSubmit}
          onTitleEnter={submit.onTitleEnter}
          handleEventTitleChange={handleEventTitleChange}
          onSymbolCounterValidStateChange={onSymbolCounterValidStateChange}
          onCloseForm={isExistCross ? onClose : undefined}
        />
        <button type="submit" hidden />
      </fieldset>
      {TRUECONF_PLUGIN_ENABLED && <CallPluginLink state={state} setState={setState} />}
    </form>
  );
}
