import {
  type ChangeEvent,
  type ReactNode,
  type Ref,
  type SelectHTMLAttributes,
  useRef,
  useState,
} from 'react';
import { useAdaptivityValues } from '../adaptivity/adaptivity-context';
import { classNames } from '../element/class-names';
import { doNothing } from '../element/do-nothing';
import { isRenderable } from '../element/is-renderable';
import { useCombinedRef } from '../element/use-combined-ref';
import { type FieldStatus, FormField } from '../form/form-field';
import { useLayoutEffectWhenDom } from '../platform/dom';
import { SelectChevronIcon } from './select-icons';
import { getFieldMode, type SelectType, SelectValueText } from './select-value-text';
import './native-select.css';

export interface NativeSelectProps extends SelectHTMLAttributes<HTMLSelectElement> {
  placeholder?: string;
  align?: 'left' | 'center' | 'right';
  before?: ReactNode;
  icon?: ReactNode;
  status?: FieldStatus;
  selectType?: SelectType;
  multiline?: boolean;
  getRef?: Ref<HTMLSelectElement>;
  getRootRef?: Ref<HTMLElement>;
}

export function NativeSelect({
  placeholder,
  children,
  align = 'left',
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
  const { sizeY = 'none' } = useAdaptivityValues();
  const select = useRef<HTMLSelectElement>(null);
  const selectRef = useCombinedRef(select, getRef);
  const [title, readTitle] = useChosenTitle(select);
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
        'kestoSelect',
        'kestoInternalNativeSelect',
        isRenderable(before) && 'kestoSelect--hasBefore',
        isEmpty && 'kestoSelect--empty',
        multiline && 'kestoSelect--multiline',
        align !== 'left' && `kestoSelect--align-${align}`,
        sizeY !== 'regular' && `kestoSelect--sizeY-${sizeY}`,
        className,
      )}
    >
      <select
        {...rest}
        ref={selectRef}
        disabled={disabled}
        className="kestoSelect__el"
        onChange={(event: ChangeEvent<HTMLSelectElement>) => {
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
  const [title, setTitle] = useState({ text: '', value: '' });
  const readTitle = () => {
    const chosen = select.current?.options[select.current.selectedIndex];
    const next = { text: chosen?.text ?? '', value: chosen?.value ?? '' };
    setTitle((current) => (current.text === next.text && current.value === next.value ? current : next));
  };
  useLayoutEffectWhenDom(readTitle);
  return [title, readTitle] as const;
}
