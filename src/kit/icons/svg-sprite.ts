/*
 * Collects symbols by id and keeps their elements in one svg. That svg is either drawn by `mount`
 * or taken from the page by `attach`, whichever comes first. Before that, symbols only wait in the
 * map; afterwards `add` puts a new one straight into the svg.
 */
import { SvgSymbol } from './svg-symbol';

const SVG_NAMESPACE = 'http://www.w3.org/2000/svg';

const DEFAULT_ATTRIBUTES = {
  xmlns: SVG_NAMESPACE,
  'xmlns:xlink': 'http://www.w3.org/1999/xlink',
  style: 'position:absolute;width:0;height:0',
  'aria-hidden': 'true',
};

/** The hidden drawing that holds a symbol for each icon in use. */
export class SvgSprite {
  readonly symbols = new Map<string, SvgSymbol>();
  readonly config: { attrs: Record<string, string> };
  node: Element | undefined;

  constructor(attrs: Record<string, string> = {}) {
    this.config = { attrs: { ...DEFAULT_ATTRIBUTES, ...attrs } };
  }

  /** Tells whether the id was new. */
  push(symbol: SvgSymbol): boolean {
    // Asked before `set`, since afterwards the id would be known in any case.
    const isNew = !this.symbols.has(symbol.id);
    this.symbols.set(symbol.id, symbol);
    return isNew;
  }

  add(symbol: SvgSymbol): boolean {
    const isNew = this.push(symbol);
    if (isNew && this.node) symbol.mount(this.node);
    return isNew;
  }

  /** Takes over a sprite that the page was served with. */
  attach(node: Element): void {
    if (this.node) return;
    this.node = node;
    for (const symbol of this.symbols.values()) symbol.mount(node);
    for (const element of Array.from(node.querySelectorAll('symbol'))) {
      // Such a symbol counts as mounted from the start, so `add` records it without moving its
      // element.
      this.add(SvgSymbol.createFromExistingNode(element));
    }
  }

  mount(target: Element, isFirst = false): Element {
    // A second call, or one after `attach`, returns the same node and ignores `target`.
    if (this.node) return this.node;
    const node = this.render();
    this.node = node;
    if (isFirst) target.prepend(node);
    else target.append(node);
    return node;
  }

  render(): Element {
    const node = document.createElementNS(SVG_NAMESPACE, 'svg');
    for (const [name, value] of Object.entries(this.config.attrs)) node.setAttribute(name, value);
    for (const symbol of this.symbols.values()) symbol.mount(node);
    return node;
  }

  unmount(): void {
    this.node?.parentNode?.removeChild(this.node);
  }
}
