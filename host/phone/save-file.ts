import { tryOr } from '@/foundation/functions';

/** Downloads a file and gives its name; nothing when the file is not to be had. */
export async function saveFile(address: string): Promise<string | undefined> {
  const answer = await fetch(address).catch(() => null);
  // The connection may also break off in the middle.
  const content = answer?.ok && (await answer.blob().catch(() => null));
  if (!content) return undefined;
  const link = document.createElement('a');
  link.href = URL.createObjectURL(content);
  link.download = readFileName(answer);
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
  return link.download;
}

/** The one that the server gives it; the address may end in an id. */
function readFileName({ headers, url }: Response): string {
  const [, given] = /filename\*=UTF-8''([^;]+)/i.exec(headers.get('content-disposition') ?? '') ?? [];
  const name = given ?? new URL(url).pathname.split('/').pop() ?? '';
  // A "%" in an address need not be the beginning of a code.
  return tryOr(() => decodeURIComponent(name), name) || 'файл';
}
