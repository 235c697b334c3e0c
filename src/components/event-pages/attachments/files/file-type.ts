/*
 * Tells the kind of a file from the extension in its name. The table of kinds, each with its
 * extensions in one string, is turned into a map once, when the module loads, and the FileType
 * union is derived from the same table, so a new row extends both. Extensions are looked up in
 * lower case and must be written so in the table.
 */
import { getFileExtension } from './file-name';

/** The kinds go into statistics as they are spelt here. */
const EXTENSIONS = [
  ['ANDROID_PACKAGE', 'android-package apk'],
  ['ARCHIVE', 'cab dmg ear tar tbz tgz war arj zipz bzip2 bz2 gz 7z rar zip jar hyp archive'],
  ['AUDIO', 'aifc mid oga ra wave ram midi wav ogg aiff flac m4a wma mp3 audio'],
  ['CALEDAR', 'ics ifb vcs calendar'],
  ['CARD', 'ldif vcard vcf card'],
  ['CHART', 'odc otc chart'],
  ['DOCUMENT', 'docm dot dotx odt ott pages doc docx rtf wps wpd document'],
  ['EBOOK', 'cb7 cbr cba cbt cbz djv djvu ebook fb2 epub'],
  ['EMAIL', 'msg mbox clx eml email'],
  ['EXCEL_ONLINE', 'excel-online'],
  ['EXE', 'bat com msi sh exe exec executable'],
  ['HTML', 'chm mathml mht mhtml mml htm html xhtml'],
  ['JSON', 'json'],
  ['MARKDOWN', 'mad markdown'],
  ['PDF', 'pdf'],
  ['PHOTOSHOP', 'psd photoshop'],
  [
    'PICTURE',
    'apng hdp ico j2k jp2 jpe jpf jpm jpx jxr svg svgz wdp webp jpg jpeg gif bmp tif tiff png heic ' +
      'tga ai image raw graphics picture',
  ],
  ['PLAIN_TEXT', 'conf diff ini mime text log txt lng plain-text'],
  ['PLAYLIST', 'asx m3u m3u8 playlist'],
  ['POWERPOINT_ONLINE', 'powerpoint-online'],
  ['PRESENTATION', 'key keynote odp otp pot potm potx ppsm pptm ppt pptx pps ppsx presentation'],
  [
    'SOURCE',
    'asm atom cc cpp css cxx dtd f f77 f90 for gemspec h hh hpp java masm p pas pl pm rake ru s sgm ' +
      'sgml t tex texi texinfo txi vbs xml yaml yml c js php py rb source',
  ],
  ['SPREADSHEET', 'csv numbers ods ots xls xlsx xlsb xlsm excel spreadsheet'],
  ['UNKNOWN', ''],
  [
    'VIDEO',
    'm2ts m4v matroska mk3d mka mks mkv mng mp4v mts ogv qt ts tsa tsv vob wmx flv mpg 3gp mov asf ' +
      'mp4 mpeg avi wmv webm video',
  ],
  ['WEB_FEED', 'rss web-feed'],
  ['VIRUS', 'virus'],
  ['WORD_ONLINE', 'word-online'],
  ['SKETCH', 'sketch'],
] as const;
/**
 * Relies on "as const" above: without it the union would be a plain string.
 */
export type FileType = (typeof EXTENSIONS)[number][0];

/**
 * Later pairs overwrite earlier ones, so an extension written in two rows would belong to the
 * lower row.
 */
const FILE_TYPE_BY_EXTENSION: ReadonlyMap<string, FileType> = new Map(
  EXTENSIONS.flatMap(([type, extensions]) => extensions.split(' ').map((extension) => [extension, type])),
);

/**
 * Only the last extension counts: "archive.tar.GZ" is looked up as "gz" and is an ARCHIVE. What
 * the map does not have, such as "md", is UNKNOWN.
 */
export function getFileType(name: string): FileType {
  return FILE_TYPE_BY_EXTENSION.get(getFileExtension(name) ?? '') ?? 'UNKNOWN';
}
