/*
 * Holds the texts of the attachments: one general table, and three that word the same upload
 * errors for different places. The error tables share one set of keys, OverSized to Default, so a
 * new kind of error needs a text in each. Words in braces are filled in when the message is
 * formatted.
 */
import { defineMessages } from '@/foundation/messages';

/**
 * The sizes in progress come already formatted, as AttachState does it, and lsep and nbsp need a
 * value too: AttachOfflineStatus passes a line break for lsep. downloadSized is for a known size
 * above zero and download for the rest, while downloadFile and removeFile label the buttons of one
 * tile.
 */
export const messages = defineMessages('attaches', {
  bytes: 'Б',
  kilobytes: 'кБ',
  megabytes: 'МБ',
  gigabytes: 'ГБ',
  archiveName: 'Все файлы',
  progress: '{loadedSize} из {totalSize}',
  downloading: 'Файл загружается{lsep}для доступа без сети',
  cached: 'Файл доступен без сети',
  notCached: 'Файл недоступен без сети',
  downloadSized: 'Скачать {size}',
  download: 'Скачать',
  downloadFile: 'Скачать {name}',
  removeFile: 'Удалить {name}',
  attach: 'Прикрепите файлы',
  addMore: 'Добавить',
  addOffline: 'Подключитесь к сети, чтобы прикреплять файлы',
  cloudInactive:
    'Чтобы прикреплять вложения, попросите {lsep}администратора создать {lsep}или разблокировать Tesmar Dorvex',
  downloadAll: 'Скачать всё',
  uploadOffline: 'Подключитесь к интернету, чтобы прикрепить файлы',
  uploadFailed: 'Не удалось прикрепить файл',
  downloadOffline: 'Подключитесь к интернету, чтобы скачать файл',
  downloadFailed: 'Не удалось скачать файл',
  archiveOffline: 'Подключитесь к интернету, чтобы скачать архив',
  archiveFailed: 'Не удалось скачать архив',
  externalWarning:
    'Прикреплённые файлы могут быть недоступны внешним участникам из-за особенностей их{nbsp}почтового клиента',
  publicWarning:
    'Вложения и заметки в этом событии будут доступны всем в{nbsp}интернете, у{nbsp}кого есть ссылка',
  fromLetter: 'Создано на основе письма:',
  uploading: 'Загружается',
});

/**
 * These texts say that the files were not attached and, where space or storage is the trouble,
 * send the user to an administrator. OverSized needs a size, here a limit on the total.
 */
export const b2bErrorMessages = defineMessages('attaches.b2b', {
  OverSized: 'Общий размер превышает {size}. Эти файлы не прикреплены.',
  NotEnoughSpace:
    'Не хватает места в Tesmar Dorvex. Эти файлы не прикреплены. Попросите администратора увеличить хранилище.',
  Virus: 'Эти файлы похожи на вредоносные. Они не прикреплены.',
  NameTooLong: 'У этих файлов название больше 255 символов. Они не прикреплены.',
  StorageNotAvailable:
    'Файлы не прикреплены. Попросите администратора создать или разблокировать Tesmar Dorvex.',
  EmptyFile: 'Размер файлов 0 байт. Они не прикреплены',
  Default: 'Не удалось прикрепить файл. Обратитесь за помощью к администратору',
});

/**
 * No administrator is mentioned here. The limit of 255 characters is written out both here and in
 * the table above, so the two have to change together.
 */
export const b2cErrorMessages = defineMessages('attaches.b2c', {
  OverSized: 'Максимальный размер вложения — {size}',
  NotEnoughSpace: 'В Облаке Korvalo не хватает места для прикрепляемых файлов',
  Virus: 'Файлы похожи на вредоносные. Мы за безопасность',
  NameTooLong: 'В названии файлов используйте до 255 символов',
  StorageNotAvailable: 'Не получилось прикрепить файлы. Попробуйте ещё раз',
  EmptyFile: 'Прикрепите файлы, в которых есть информация',
  Default: 'Не получилось прикрепить файлы. Попробуйте ещё раз',
});

/** On the tile itself: the line under the list tells of one error only. */
export const tileErrorMessages = defineMessages('attaches.tile', {
  OverSized: 'Слишком большой',
  NotEnoughSpace: 'Не хватает места',
  Virus: 'Похож на вредоносный',
  NameTooLong: 'Слишком длинное название',
  StorageNotAvailable: 'Хранилище недоступно',
  EmptyFile: 'Пустой файл',
  Default: 'Не загрузился',
});
