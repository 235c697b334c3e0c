import { Fragment, type MouseEvent, type ReactNode, useRef } from 'react';
import { Footnote } from '../typography/typography';
import { CustomSelectOption, type CustomSelectOptionProps } from './custom-select-option';
import type { SelectOption } from './select-options';

export interface RenderOptionProps<Option extends SelectOption = SelectOption>
  extends CustomSelectOptionProps {
  option: Option;
}

export interface SelectOptionsListProps<Option extends SelectOption> {
  options: Option[];
  focusedIndex: number;
  selectedIndex: number;
  emptyText: string;
  getOptionId: (option: SelectOption) => string;
  renderOption?: (props: RenderOptionProps<Option>) => ReactNode;
  onFocus: (index: number) => void;
  onChoose: (index: number) => void;
}

const renderDefaultOption = ({ option: _option, ...rest }: RenderOptionProps) => (
  <CustomSelectOption {...rest} />
);

/** A press must not take the focus out of the field: that would close the list. */
const keepFocus = (event: MouseEvent) => event.preventDefault();

export function SelectOptionsList<Option extends SelectOption>({
  options,
  focusedIndex,
  selectedIndex,
  emptyText,
  getOptionId,
  renderOption = renderDefaultOption,
  onFocus,
  onChoose,
}: SelectOptionsListProps<Option>) {
  const pointer = useRef<{ x: number; y: number }>(undefined);
  if (options.length === 0) {
    return (
      // The focus is in the field, where nobody would hear of it.
      <Footnote aria-live="polite" className="kestoCustomSelect__empty">
        {emptyText}
      </Footnote>
    );
  }

  // A list that scrolls under a pointer at rest sends moves as well.
  const onMove = (index: number) => (event: MouseEvent) => {
    const { clientX: x, clientY: y } = event;
    const last = pointer.current ?? { x, y };
    const hasMoved = Math.abs(x - last.x) >= 1 || Math.abs(y - last.y) >= 1;
    pointer.current = { x, y };
    if (hasMoved && !options[index]?.disabled) onFocus(index);
  };

  return options.map((option, index) => (
    <Fragment key={`${typeof option.value}:${option.value}`}>
      {renderOption({
        option,
        children: option.label,
        hovered: index === focusedIndex,
        selected: index === selectedIndex,
        disabled: option.disabled,
        id: getOptionId(option),
        onMouseDown: keepFocus,
        onMouseMove: onMove(index),
        onClick: (event) => {
          if (option.disabled) return;
          // A click that goes on to the field would open the list again.
          event.stopPropagation();
          onChoose(index);
        },
      })}
    </Fragment>
  ));
}
