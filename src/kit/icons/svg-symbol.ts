/** One drawing, kept as an element that stands in the sprite once the icon is in use. */
export class SvgSymbol {
  readonly node: Element;
  isMounted = false;

  /** Takes the text of a symbol, or a symbol that stands in the page already. */
  constructor(source: string | Element) {
    this.node = typeof source === 'string' ? parseSymbol(source) : source;
  }

  static createFromExistingNode(node: Element): SvgSymbol {
    const symbol = new SvgSymbol(node);
    symbol.isMounted = true;
    return symbol;
  }

  get id(): string {
    return this.node.id;
  }

  mount(target: Element): Element {
    if (!this.isMounted) {
      target.append(this.node);
      this.isMounted = true;
    }
    return this.node;
  }

  unmount(): void {
    if (!this.node.parentNode) return;
    this.node.parentNode.removeChild(this.node);
    this.isMounted = false;
  }
}

function parseSymbol(text: string): Element {
  const root = new DOMParser().parseFromString(text, 'image/svg+xml').documentElement;
  return document.importNode(root, true);
}
