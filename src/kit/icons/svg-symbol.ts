/** One drawing, kept as an element that stands in the sprite once the icon is in use. */
export class SvgSymbol {
  readonly id: string;
  isMounted = false;

  constructor(readonly node: Element) {
    this.id = node.id;
  }

  static fromText(text: string): SvgSymbol {
    const root = new DOMParser().parseFromString(text, 'image/svg+xml').documentElement;
    return new SvgSymbol(typeof document.importNode === 'function' ? document.importNode(root, true) : root);
  }

  static createFromExistingNode(node: Element): SvgSymbol {
    const symbol = new SvgSymbol(node);
    symbol.isMounted = true;
    return symbol;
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
