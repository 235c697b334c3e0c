/*
 * Shows a dialog of actions as a menu or as a sheet and holds back onClose until the closing
 * animation has ended. A click on an item, or a request from the frame, records a reason; the
 * reason switches the frame to its exit animation, and the end of that calls onClose and then the
 * chosen action. Items reach this logic through the context, while the frames share one set of
 * props. The parent has to unmount the component in onClose.
 */
import {
  type CSSProperties,
  type ReactNode,
  type RefObject,
  useCallback,
  useId,
  useMemo,
  useRef,
  useState,
} from 'react';
import { useAdaptivityWithJSMediaQueries } from '../adaptivity/use-adaptivity-with-js-media-queries';
import { useScrollLockWhile } from '../app-root/scroll-context';
import { isRenderable } from '../element/is-renderable';
import type { Placement } from '../floating/placement';
import type { FocusTrapAreaProps } from '../layout/focus-trap-area';
import { useKitPlatform } from '../platform/kit-config';
import { join } from '../tappable/event-handlers';
import { ActionSheetContent } from './action-sheet-content';
import {
  type ActionSheetItems,
  ActionSheetItemsContext,
  type ActionSheetMode,
  type CloseReason,
} from './action-sheet-context';
import { ActionSheetMenuFrame, ActionSheetSheetFrame, type FrameProps } from './action-sheet-frames';
import { useChoiceKeys } from './use-choice-keys';
import { useEnterExitAnimation } from './use-enter-exit-animation';

export interface ActionSheetProps
  extends Omit<FocusTrapAreaProps, 'onClose' | 'autoFocus' | 'className' | 'style'> {
  header?: ReactNode;
  text?: ReactNode;
  mode?: ActionSheetMode;
  /** Called once, after the closing animation. */
  onClose: (result: { closedBy: CloseReason }) => void;
  toggleRef?: HTMLElement | null | RefObject<HTMLElement | null>;
  popupOffsetDistance?: number;
  placement?: Placement;
  iosCloseItem?: ReactNode;
  className?: string;
  style?: CSSProperties;
}

export function ActionSheet({
  children,
  header,
  text,
  mode: givenMode,
  onClose,
  toggleRef,
  popupOffsetDistance = 0,
  placement,
  iosCloseItem,
  className,
  style,
  ...rest
}: ActionSheetProps) {
  const { isDesktop } = useAdaptivityWithJSMediaQueries();
  const platform = useKitPlatform();
  // Without a given mode, anything but a clear yes to desktop leads to the sheet.
  const mode = givenMode ?? (isDesktop ? 'menu' : 'sheet');
  useScrollLockWhile(mode === 'sheet');

  // Undefined while the sheet is open; any value means that it is closing.
  const [closedBy, setClosedBy] = useState<CloseReason>();
  // A ref is enough, as nothing drawn depends on the waiting action.
  const actionAfterClosing = useRef<() => void>(undefined);
  // onClose comes first, so the action finds the parent already told. The ref is emptied before
  // the call, so the action cannot run a second time.
  const [animationState, animationHandlers] = useEnterExitAnimation(closedBy ? 'exit' : 'enter', () => {
    onClose({ closedBy: closedBy ?? 'other' });
    const action = actionAfterClosing.current;
    actionAfterClosing.current = undefined;
    action?.();
  });

  const { isStepping, ...keys } = useChoiceKeys();
  const onItemClick = useCallback<ActionSheetItems['onItemClick']>(
    (action, immediateAction, isAutoClose, isCancelItem) => (event) => {
      // A click made by an arrow key stops here, before even the immediate action.
      if (isStepping.current) return;
      immediateAction?.(event);
      // With nothing to wait for, both actions run now, the immediate one first.
      if (!isAutoClose) {
        action?.(event);
        return;
      }
      // An item with onClick 'delete' closes as 'action-item', and 'delete' runs only after
      // onClose.
      if (action) actionAfterClosing.current = () => action(event);
      setClosedBy(isCancelItem ? 'cancel-item' : 'action-item');
    },
    [isStepping],
  );
  // Memoized so that items are not drawn again merely because the sheet was.
  const items = useMemo(() => ({ onItemClick, mode }), [onItemClick, mode]);

  const titleId = useId();
  // Spread before the caller's props, so an aria-label from outside replaces the standard one.
  const name = isRenderable(header) ? { 'aria-labelledby': titleId } : { 'aria-label': 'Выберите действие' };
  // The key handlers are joined after the rest, or the caller's would displace the ones that track
  // arrow steps. Focus waits for the entered state. A fixed requestClose keeps the menu's outside
  // click listener in place.
  const frame: FrameProps = {
    ...name,
    ...rest,
    closing: closedBy !== undefined,
    requestClose: useCallback(() => setClosedBy('other'), []),
    animationHandlers,
    onKeyDown: join(keys.onKeyDown, rest.onKeyDown),
    onKeyUp: join(keys.onKeyUp, rest.onKeyUp),
    autoFocus: animationState === 'entered',
    frameClassName: className,
    frameStyle: style,
    children: (
      <ActionSheetContent
        header={header}
        titleId={titleId}
        text={text}
        iosCloseItem={iosCloseItem}
        hasCloseItem={platform === 'ios' && mode === 'sheet'}
      >
        {children}
      </ActionSheetContent>
    ),
  };
  return (
    <ActionSheetItemsContext.Provider value={items}>
      {mode === 'menu' ? (
        <ActionSheetMenuFrame
          {...frame}
          toggleRef={toggleRef}
          placement={placement}
          popupOffsetDistance={popupOffsetDistance}
        />
      ) : (
        <ActionSheetSheetFrame {...frame} />
      )}
    </ActionSheetItemsContext.Provider>
  );
}
