/*
 * Puts the platform's own select into a FormField and draws the text of the chosen option in a
 * separate element beside it. That text is read from the page and not worked out from props: after
 * a render by a layout effect, and after a change by a microtask. The value and its default pass
 * to the select untouched through rest.
 */
import {
  type ChangeEvent,
  type ReactNode,
  type Ref,
  type SelectHTMLAttributes,
  useRef,
  useState,
} from 'react';
import { classNames } from '../element/class-names';
import { doNothing } from '../element/do-nothing';
import { useCombinedRef } from '../element/use-combined-ref';
import { type FieldProps, FormField, useFieldClasses } from '../form/form-field';
import { useLayoutEffectWhenDom } from '../platform/dom';
import { SelectChevronIcon } from './select-icons';
import { getFieldMode, type SelectType, SelectValueText } from './select-value-text';
import './native-select.css';

/**
 * The after slot is left out because the icon takes it.
 */
export interface NativeSelectProps
  extends SelectHTMLAttributes<HTMLSelectElement>,
    Omit<FieldProps, 'after'> {
  /**
   * Becomes a first option with an empty value. The empty text works as a placeholder too, since
   * only undefined leaves the option out.
   */
  placeholder?: string;
  icon?: ReactNode;
  selectType?: SelectType;
  multiline?: boolean;
  getRef?: Ref<HTMLSelectElement>;
}

export function NativeSelect({
  placeholder,
  children,
  align,
  before,
  icon = <SelectChevronIcon />,
  status,
  selectType = 'default',
  multiline = false,
  disabled = false,
  onChange = doNothing,
  getRef,
  getRootRef,
  className,
  style,
  ...rest
}: NativeSelectProps) {
  const select = useRef<HTMLSelectElement>(null);
  const selectRef = useCombinedRef(select, getRef);
  const [title, readTitle] = useChosenTitle(select);
  // Without a placeholder an option with an empty value is a choice like others, so the field does
  // not count as empty.
  const isEmpty = title.value === '' && placeholder !== undefined;

  return (
    <FormField
      before={before}
      after={icon}
      status={status}
      disabled={disabled}
      mode={getFieldMode(selectType)}
      style={style}
      getRootRef={getRootRef}
      className={classNames(
        useFieldClasses('kestoSelect', { align, before }),
        'kestoInternalNativeSelect',
        isEmpty && 'kestoSelect--empty',
        multiline && 'kestoSelect--multiline',
        className,
      )}
    >
      <select
        {...rest}
        ref={selectRef}
        disabled={disabled}
        className="kestoSelect__el"
        onChange={(event: ChangeEvent<HTMLSelectElement>) => {
          // A select that keeps its own value causes no render when the user chooses, so the
          // effect alone would leave the old title standing.
          onChange(event);
          // An owner that refuses the choice has it taken back when this event is over.
          queueMicrotask(readTitle);
        }}
      >
        {placeholder !== undefined && <option value="">{placeholder}</option>}
        {children}
      </select>
      <span className="kestoSelect__container" aria-hidden="true">
        <SelectValueText selectType={selectType} className="kestoSelect__title">
          {title.text}
        </SelectValueText>
      </span>
    </FormField>
  );
}

/** What the platform's select has chosen: only the page knows it, since options may be anything. */
function useChosenTitle(select: { current: HTMLSelectElement | null }) {
  // Empty at first, as there is no select to read before the first render is on the page.
  const [title, setTitle] = useState({ text: '', value: '' });
  const readTitle = () => {
    // With nothing chosen selectedIndex is -1, which finds no option and gives two empty texts.
    const chosen = select.current?.options[select.current.selectedIndex];
    const next = { text: chosen?.text ?? '', value: chosen?.value ?? '' };
    // Returning the same object stops the round: the effect runs after each render, and a new
    // object with equal texts would ask for yet another one.
    setTitle((current) => (current.text === next.text && current.value === next.value ? current : next));
  };
  // Has no list of dependencies, because new children or a new value may change the chosen text in
  // any render.
  useLayoutEffectWhenDom(readTitle);
  return [title, readTitle] as const;
}
