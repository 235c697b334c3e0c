/*
 * Draws one row of an action sheet and connects its click to the sheet through the context. A
 * plain row hands its actions to onItemClick, which decides when they run and whether the sheet
 * closes. A selectable row is a label around a hidden radio: the radio's click asks the sheet to
 * close, then bubbles to the label, where onClick is called. The look depends on the platform, the
 * vertical size and what the row contains.
 */
import { type ChangeEventHandler, type MouseEvent, type ReactNode, useContext } from 'react';
import { useAdaptivityWithJSMediaQueries } from '../adaptivity/use-adaptivity-with-js-media-queries';
import { classNames } from '../element/class-names';
import { isRenderable } from '../element/is-renderable';
import { useKitPlatform } from '../platform/kit-config';
import { Tappable, type TappableProps } from '../tappable/tappable';
import { Subhead, Text, Title } from '../typography/typography';
import { ActionSheetItemsContext, type ItemAction } from './action-sheet-context';
import { ActionSheetItemRadio } from './action-sheet-item-radio';
import './action-sheet.css';

export interface ActionSheetItemProps extends Omit<TappableProps, 'onClick' | 'onChange'> {
  mode?: 'default' | 'cancel' | 'destructive';
  before?: ReactNode;
  after?: ReactNode;
  /** Short text beside the title. */
  meta?: ReactNode;
  subtitle?: ReactNode;
  multiline?: boolean;
  /** Runs after the sheet has closed. */
  onClick?: ItemAction;
  /** Runs at once. */
  onImmediateClick?: ItemAction;
  /**
   * Keeps the sheet open; a plain row's onClick then runs right away, since there is no closing to
   * wait for.
   */
  autoCloseDisabled?: boolean;
  /**
   * Changes the reason given to onClose from 'action-item' to 'cancel-item'; the look comes from
   * mode.
   */
  isCancelItem?: boolean;
  /** A choice with a radio mark. */
  selectable?: boolean;
  checked?: boolean;
  /**
   * Goes to the radio, like name, value and checked, so it has no effect unless the row is
   * selectable.
   */
  onChange?: ChangeEventHandler<HTMLInputElement>;
  iconChecked?: ReactNode;
}

export function ActionSheetItem({
  children,
  mode = 'default',
  before,
  after,
  meta,
  subtitle,
  multiline = false,
  onClick,
  onImmediateClick,
  autoCloseDisabled = false,
  isCancelItem = false,
  selectable = false,
  name,
  value,
  checked,
  defaultChecked,
  onChange,
  iconChecked,
  className,
  ...rest
}: ActionSheetItemProps) {
  const platform = useKitPlatform();
  // On a plain row onItemClick is called during render and returns the handler, so calling it must
  // not have effects of its own.
  const { onItemClick, mode: sheetMode } = useContext(ActionSheetItemsContext);
  const { sizeY } = useAdaptivityWithJSMediaQueries();
  const isIos = platform === 'ios';
  const hasSubtitle = isRenderable(subtitle);
  const hasMeta = isRenderable(meta);
  const isRich = hasSubtitle || hasMeta || selectable;
  // On iOS a row with nothing but its text is centred and gets title level 2. Adding a subtitle,
  // meta, a radio or something before the text turns that off and gives level 3.
  const isCentered = !isRich && !isRenderable(before) && isIos;

  // A tap on a label reaches its input as a second click, and that one is the choice.
  const onChoice = (event: MouseEvent<HTMLElement>) => {
    // A tap on the text gives two clicks here: the first has the text as its target and is
    // skipped, the second has the input and calls onClick. Without the check the handler would run
    // twice.
    if (event.target instanceof HTMLInputElement) onClick?.(event);
  };

  // The given props come before onClick and className, so they cannot replace the click logic. The
  // radio gets no actions of its own, because onChoice already runs onClick and a second path
  // would repeat it.
  return (
    <Tappable
      Component={selectable ? 'label' : undefined}
      activeMode={isIos ? 'kestoActionSheetItem--active' : undefined}
      {...rest}
      onClick={
        selectable ? onChoice : onItemClick(onClick, onImmediateClick, !autoCloseDisabled, isCancelItem)
      }
      className={classNames(
        'kestoActionSheetItem',
        isIos && 'kestoActionSheetItem--ios',
        mode !== 'default' && `kestoActionSheetItem--mode-${mode}`,
        sizeY === 'compact' && 'kestoActionSheetItem--sizeY-compact',
        isRich && 'kestoActionSheetItem--rich',
        sheetMode === 'menu' && 'kestoActionSheetItem--menu',
        selectable && 'kestoActionSheetItem--selectable',
        className,
      )}
    >
      {isRenderable(before) && <div className="kestoActionSheetItem__before">{before}</div>}
      <div
        className={classNames(
          'kestoActionSheetItem__container',
          !multiline && 'kestoActionSheetItem--ellipsis',
        )}
      >
        <div
          className={classNames(
            'kestoActionSheetItem__content',
            isCentered && 'kestoActionSheetItem--centered',
          )}
        >
          {isIos ? (
            <Title
              weight={mode === 'cancel' ? '2' : '3'}
              level={isCentered ? '2' : '3'}
              className="kestoActionSheetItem__children"
            >
              {children}
            </Title>
          ) : (
            <Text className="kestoActionSheetItem__children">{children}</Text>
          )}
          {hasMeta && <Text className="kestoActionSheetItem__meta">{meta}</Text>}
        </div>
        {hasSubtitle && <Subhead className="kestoActionSheetItem__subtitle">{subtitle}</Subhead>}
      </div>
      {(selectable || isRenderable(after)) && (
        <div className="kestoActionSheetItem__after">
          {after}
          {selectable && (
            <ActionSheetItemRadio
              name={name}
              value={value}
              onChange={onChange}
              defaultChecked={defaultChecked}
              checked={checked}
              disabled={rest.disabled}
              onClick={onItemClick(undefined, undefined, !autoCloseDisabled, isCancelItem)}
            >
              {iconChecked}
            </ActionSheetItemRadio>
          )}
        </div>
      )}
    </Tappable>
  );
}
