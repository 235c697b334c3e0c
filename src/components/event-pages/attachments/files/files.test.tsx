/*
 * Checks the helpers around attachments by calling them directly: file kinds, names for chosen
 * files, the size limit, size texts, addresses made from a share id, cloud paths and the choice of
 * the error to show. Nothing is rendered and no cloud is asked. Some expectations rest on
 * configured constants and on the Russian messages, and change with them.
 */
import { expect, it } from 'vitest';
import { CLOUD_PUBLIC_URL } from '@/config/constants';
import { getShownError } from '../attach-error-texts';
import { toCloudPath } from '../cloud/to-cloud-path';
import { getAttachFileUrl, getAttachThumbUrl } from './attach-addresses';
import { AttachErrorType } from './attach-entry';
import { getFileType } from './file-type';
import { formatFileSize } from './format-file-size';
import { prepareFilesForUpload, splitBySizeLimit } from './new-attaches';

const GB = 1024 ** 3;

it.each([
  ['archive.tar.GZ', 'ARCHIVE'],
  ['notes.md', 'UNKNOWN'],
  ['.png', 'UNKNOWN'],
  ['a.constructor', 'UNKNOWN'],
  ['table.tsv', 'VIDEO'],
])('%s is of the type %s', (name, type) => {
  expect(getFileType(name)).toBe(type);
});

// In the first row the first file becomes "photo.jpg" and counts as taken, so the second gets the
// number 1. In the third the highest taken number is 3, so 4 follows, although 1 and 2 are free.
it.each([
  [['photo.JPG', 'photo.JPG'], [], ['photo.jpg', 'photo (1).jpg']],
  [['plan.pdf'], ['plan.docx'], ['plan (1).pdf']],
  [['plan.pdf'], ['plan.pdf', 'plan (3).pdf'], ['plan (4).pdf']],
  [['Отчёт (2023).pdf'], ['Отчёт (2024).pdf'], ['Отчёт (2023).pdf']],
  [['README', '.profile'], ['README'], ['README (1)', '.profile']],
])('%j beside %j are named %j', (chosen, taken, names) => {
  const files = chosen.map((name) => new File(['x'], name));
  expect(prepareFilesForUpload(files, taken).map(({ name }) => name)).toEqual(names);
});

it('refuses what reaches the limit, and still takes a smaller file after it', () => {
  const [large, exact, small] = [{ size: GB }, { size: GB / 2 }, { size: 100 }];
  // With 1.5 GB in use, the first file would make 2.5 GB and is refused without being counted. The
  // second would make exactly 2 GB and is refused too, while 100 bytes still fit.
  expect(splitBySizeLimit([large, exact, small], 1.5 * GB)).toEqual({
    oversized: [large, exact],
    notOversized: [small],
  });
});

it('writes sizes', () => {
  // There is no unit above gigabytes, so 2048 of them stay as they are.
  expect([0, 1023, 1536, 2 * GB, 2048 * GB].map(formatFileSize())).toEqual([
    '0 Б',
    '1023 Б',
    '1.5 кБ',
    '2 ГБ',
    '2048 ГБ',
  ]);
});

it.each(['../../logout', 'a/%2e%2E/b', 'a/.\t./b', 'a?b', 'a#b', 'a\\b'])(
  'makes no address of the id %j',
  (shareID) => {
    const attach = { filename: 'a.jpg', size: 21, url: null, shareID };
    expect([getAttachFileUrl(attach), getAttachThumbUrl(attach)]).toEqual([undefined, undefined]);
  },
);

it('gives a picture of more than 20 bytes a thumbnail', () => {
  const attach = { filename: 'a.jpg', size: 21, url: null, shareID: 'Ab/cd' };
  expect(getAttachFileUrl(attach)).toBe(`${CLOUD_PUBLIC_URL}/Ab/cd`);
  expect(getAttachThumbUrl(attach)).toMatch(/\/weblink\/thumb\/xw12\/Ab\/cd$/);
  expect(getAttachThumbUrl({ ...attach, size: 20 })).toBeUndefined();
});

it('keeps each name one step of a path', () => {
  // The letter and its breve go in as two characters and come out as one, and the slash inside the
  // name is encoded, so the only plain slash is the one between the names.
  expect(toCloudPath('и\u0306', 'a/#?%')).toBe('%D0%B9/a%2F%23%3F%25');
  expect(() => toCloudPath('Календарь', '..')).toThrow();
});

it('tells of the error that matters most', () => {
  const { NameTooLong, OverSized, Virus } = AttachErrorType;
  expect(getShownError([{ error: NameTooLong }, {}, { error: OverSized }])).toBe(OverSized);
  expect(getShownError([{ error: Virus }])).toBe(Virus);
});
