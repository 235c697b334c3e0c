/** In lower case. ".profile" has none. */
export function getFileExtension(name: string): string | null {
  const dot = name.lastIndexOf('.');
  return dot > 0 && dot < name.length - 1 ? name.slice(dot + 1).toLowerCase() : null;
}

function getFileBaseName(name: string): string {
  return getFileExtension(name) === null ? name : name.slice(0, name.lastIndexOf('.'));
}

function withExtensionOf(name: string, base: string): string {
  const extension = getFileExtension(name);
  return extension === null ? base : `${base}.${extension}`;
}

export function normalizeFileName(name: string): string {
  return withExtensionOf(name, getFileBaseName(name));
}

const COPY_NUMBER = /\((\d+)\)/;

/** Numbers a name whose base is taken, whatever the extensions: "plan.pdf" beside "plan.docx" is "plan (1).pdf". */
export function toFreeFileName(name: string, takenNames: readonly string[]): string {
  const base = getFileBaseName(name).trim();
  const takenBases = takenNames.map((taken) => getFileBaseName(taken).trim());
  // The number of "Отчёт (2023)" is part of its name.
  if (!takenBases.includes(base)) return name;
  const getStem = (text: string) => text.replace(COPY_NUMBER, '').trim();
  const stem = getStem(base);
  const numbers = takenBases
    .filter((taken) => getStem(taken) === stem)
    .map((taken) => Number(COPY_NUMBER.exec(taken)?.[1] ?? 0));
  return withExtensionOf(name, `${stem} (${Math.max(0, ...numbers) + 1})`);
}
