/*
 * Lays out the inside of an action sheet: an optional header, the items, and a closing item that
 * stands outside their wrapper. The header block is left out when neither title nor text can be
 * rendered.
 */
import type { ReactNode } from 'react';
import { isRenderable } from '../element/is-renderable';
import { Footnote } from '../typography/typography';
import { ActionSheetItem, type ActionSheetItemProps } from './action-sheet-item';

export interface ActionSheetContentProps {
  header?: ReactNode;
  /**
   * Put on the title, and therefore found in the page only when there is a header to name the
   * dialog.
   */
  titleId: string;
  text?: ReactNode;
  /**
   * Null or undefined gives the standard cancel item.
   */
  iosCloseItem?: ReactNode;
  hasCloseItem: boolean;
  children?: ReactNode;
}

export function ActionSheetContent({
  header,
  titleId,
  text,
  iosCloseItem,
  hasCloseItem,
  children,
}: ActionSheetContentProps) {
  const hasHeader = isRenderable(header);
  const hasText = isRenderable(text);
  return (
    <>
      <div className="kestoActionSheet__content-wrapper">
        {(hasHeader || hasText) && (
          <div className="kestoActionSheet__header">
            {hasHeader && (
              <Footnote weight="2" id={titleId} className="kestoActionSheet__title">
                {header}
              </Footnote>
            )}
            {hasText && <Footnote className="kestoActionSheet__text">{text}</Footnote>}
          </div>
        )}
        {children}
      </div>
      {hasCloseItem && (
        <div className="kestoActionSheet__close-item-wrapper--ios">{iosCloseItem ?? <IosCancelItem />}</div>
      )}
    </>
  );
}

/**
 * The props are spread last, so they can override the mode and the cancel mark.
 */
function IosCancelItem(props: ActionSheetItemProps) {
  return (
    <ActionSheetItem mode="cancel" isCancelItem {...props}>
      Отмена
    </ActionSheetItem>
  );
}
