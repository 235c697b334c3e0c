/** The browser reads the file after the click has returned. */
const keepAddressMs = 60_000;

/** Hands a file that the page has made to the browser's downloads. */
export function saveFile(body: Blob, name: string): void {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(body);
  link.download = name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), keepAddressMs);
}
