/*
 * Decides when a toolbar floats beside the selection, and tells the popup to show or hide. Editor
 * updates, focus changes and pointer releases end in one check, mostly through a shared timer in
 * which the latest request replaces the one before. Two flags steer that check: a pressed mouse
 * keeps the toolbar hidden, and a press on the toolbar itself leaves it as it is.
 */
import { type Editor, isTextSelection, posToDOMRect } from '@tiptap/core';
import { type EditorState, Plugin, type PluginKey } from '@tiptap/pm/state';
import type { EditorView } from '@tiptap/pm/view';
import { listen } from '@/foundation/functions';
import { type FloatingOptions, FloatingPopup } from './floating-popup';

export interface BubbleMenuOptions {
  editor: Editor;
  /** The toolbar. It is on the page only while it shows. */
  element: HTMLElement;
  floatingOptions?: FloatingOptions;
  /** A selection that is being stretched settles first. */
  updateDelay?: number;
  disableHideOnBlur?: boolean;
}

function shouldShowBubbleMenu({ editor, element }: BubbleMenuOptions): boolean {
  const { doc, selection } = editor.state;
  if (selection.empty || !editor.isEditable) return false;
  // A selection from one empty paragraph to the next is not empty, but holds no text to format.
  if (isTextSelection(selection) && doc.textBetween(selection.from, selection.to) === '') return false;
  return editor.view.hasFocus() || element.contains(document.activeElement);
}

class BubbleMenuController {
  private readonly popup: FloatingPopup;
  private readonly listeners: readonly (() => void)[];
  private isMousePressed = false;
  private preventHide = false;
  private timer: number | undefined;

  constructor(
    private readonly view: EditorView,
    private readonly options: BubbleMenuOptions,
  ) {
    const { editor, element, floatingOptions = {} } = options;
    this.popup = new FloatingPopup(element, view.dom, floatingOptions);
    // Moves are followed too: after a release outside the window, the next one reports no buttons.
    this.listeners = [
      listen(document, ['mousedown', 'mouseup', 'mousemove'], this.followPointer, { capture: true }),
      listen(element, 'mousedown', this.keepShown, { capture: true }),
      listen(element, 'focusout', this.leave),
      listen(view.dom, 'dragstart', this.hide),
      listen(view.dom, 'blur', this.leave),
    ];
    editor.on('focus', this.checkSoon);
    this.checkSoon();
  }

  update(view: EditorView, oldState: EditorState): void {
    const { doc, selection } = view.state;
    if (oldState.doc.eq(doc) && oldState.selection.eq(selection)) return;
    // A bare caret is checked at once, without the wait.
    if (selection.empty) this.check();
    else this.checkAfter(this.options.updateDelay ?? 250);
  }

  show(): void {
    const { view } = this;
    // A function, so that each measurement reads the selection as it is then.
    this.popup.show(() => posToDOMRect(view, view.state.selection.from, view.state.selection.to));
  }

  readonly hide = (): void => this.popup.hide();

  destroy(): void {
    for (const stop of this.listeners) stop();
    this.options.editor.off('focus', this.checkSoon);
    // A check left pending would run on a view that is gone.
    window.clearTimeout(this.timer);
    this.hide();
  }

  private readonly check = (): void => {
    // While a word is being composed, the toolbar stays as it was.
    if (this.view.composing || this.options.editor.isDestroyed) return;
    // The toolbar is being pressed: hidden now, it would never get the click.
    if (this.preventHide) return;
    if (!this.isMousePressed && shouldShowBubbleMenu(this.options)) this.show();
    else this.hide();
  };

  private checkAfter(delayMs: number): void {
    window.clearTimeout(this.timer);
    this.timer = window.setTimeout(this.check, delayMs);
  }

  private readonly checkSoon = (): void => this.checkAfter(0);

  private readonly followPointer = ({ buttons }: MouseEvent): void => {
    const wasPressed = this.isMousePressed;
    this.isMousePressed = buttons > 0;
    if (!wasPressed || this.isMousePressed) return;
    // The release after a press on the toolbar only ends the hold; a release elsewhere asks for a
    // check.
    if (this.preventHide) this.preventHide = false;
    else this.checkSoon();
  };

  /**
   * Runs after followPointer, since the capture reaches the document first, and holds until the
   * button is released.
   */
  private readonly keepShown = (): void => {
    this.preventHide = true;
  };

  /** Judged a moment later: between two controls of the toolbar the focus is nowhere. */
  private readonly leave = (): void => {
    if (!this.preventHide && !this.options.disableHideOnBlur) this.checkAfter(100);
  };
}

export function createBubbleMenuPlugin(key: PluginKey, options: BubbleMenuOptions): Plugin {
  return new Plugin({ key, view: (view) => new BubbleMenuController(view, options) });
}
