interface NamedFile {
  shareID?: string | null;
  url?: string | null;
  filename: string;
}

/** Tells the files of an event apart. Two may have one name. */
export const getFileKey = ({ shareID, url, filename }: NamedFile): string => shareID || url || filename;
