/** What browsers lay out as a block, whatever page it stands in. */
const BLOCK_TAG =
  /^(?:address|article|aside|blockquote|caption|center|d[dlt]|details|dialog|dir|div|fieldset|fig(?:caption|ure)|footer|form|h[1-6r]|header|hgroup|legend|li|main|menu|nav|[ou]l|p|pre|search|section|summary|t(?:able|[dhr]))$/i;
const BLOCK_DISPLAY = /^(?:block|flex|flow-root|grid|list-item|table)$/;

/** Whether an element has lines of its own: what stands before and after it reads on others. */
export function isBlock(tag: string, display = ''): boolean {
  return (BLOCK_TAG.test(tag) && !display.startsWith('inline')) || BLOCK_DISPLAY.test(display);
}
