/*
 * Fills the base renderer's element with the markup of a title and shows it where coordinates can
 * be found. Showing and updating share one drawing step, and only showing animates. Without
 * coordinates the element is hidden and emptied.
 */
import { BaseRenderer, type RendererOptions } from './base-renderer';
import type { Renderer, RenderProps } from './render-props';

/**
 * The returned string is set as markup as it stands, so a custom function has to escape the
 * content itself.
 */
type CreateHTML = (props: RenderProps, element: HTMLElement) => string;

/** Titles hold what people have typed, such as the name of an event. */
function sanitizeHTML(text: string): string {
  // Set as text and read back as markup, "a<b" becomes "a&lt;b".
  const holder = document.createElement('div');
  holder.textContent = text;
  return holder.innerHTML;
}

function createDefaultHTML({ content }: RenderProps): string {
  return `<div class="styled-title__content">${sanitizeHTML(content)}</div>`;
}

/** Draws a title as plain text. */
export class StyledTitleRenderer extends BaseRenderer implements Renderer {
  private readonly createHTML: CreateHTML;

  constructor({
    createHTML = createDefaultHTML,
    ...options
  }: Partial<RendererOptions> & { createHTML?: CreateHTML } = {}) {
    super(options);
    this.createHTML = createHTML;
  }

  show(props: RenderProps): void {
    this.render(props);
    this.animateOnShow(props);
  }

  update(props: RenderProps): void {
    this.render(props);
  }

  hide(): void {
    this.hideVisually();
    this.element.innerHTML = '';
  }

  kill(): void {
    this.killRoot();
  }

  private render(props: RenderProps): void {
    this.element.innerHTML = this.createHTML(props, this.element);
    if (this.setCoordinates(props)) this.showVisually();
    else this.hide();
  }
}
