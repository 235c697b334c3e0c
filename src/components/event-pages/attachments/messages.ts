export const messages = {
  bytes: { id: 'attaches.bytes', defaultMessage: 'Б' },
  kilobytes: { id: 'attaches.kilobytes', defaultMessage: 'кБ' },
  megabytes: { id: 'attaches.megabytes', defaultMessage: 'МБ' },
  gigabytes: { id: 'attaches.gigabytes', defaultMessage: 'ГБ' },
  archiveName: { id: 'attaches.archiveName', defaultMessage: 'Все файлы' },
  progress: { id: 'attaches.progress', defaultMessage: '{loadedSize} из {totalSize}' },
  downloading: { id: 'attaches.downloading', defaultMessage: 'Файл загружается{lsep}для доступа без сети' },
  cached: { id: 'attaches.cached', defaultMessage: 'Файл доступен без сети' },
  notCached: { id: 'attaches.notCached', defaultMessage: 'Файл недоступен без сети' },
  downloadSized: { id: 'attaches.downloadSized', defaultMessage: 'Скачать {size}' },
  download: { id: 'attaches.download', defaultMessage: 'Скачать' },
  downloadFile: { id: 'attaches.downloadFile', defaultMessage: 'Скачать {name}' },
  removeFile: { id: 'attaches.removeFile', defaultMessage: 'Удалить {name}' },
  attach: { id: 'attaches.attach', defaultMessage: 'Прикрепите файлы' },
  addMore: { id: 'attaches.addMore', defaultMessage: 'Добавить' },
  addOffline: { id: 'attaches.addOffline', defaultMessage: 'Подключитесь к сети, чтобы прикреплять файлы' },
  cloudInactive: {
    id: 'attaches.cloudInactive',
    defaultMessage:
      'Чтобы прикреплять вложения, попросите {lsep}администратора создать {lsep}или разблокировать Tesmar Dorvex',
  },
  downloadAll: { id: 'attaches.downloadAll', defaultMessage: 'Скачать всё' },
  uploadOffline: {
    id: 'attaches.uploadOffline',
    defaultMessage: 'Подключитесь к интернету, чтобы прикрепить файлы',
  },
  uploadFailed: { id: 'attaches.uploadFailed', defaultMessage: 'Не удалось прикрепить файл' },
  downloadOffline: {
    id: 'attaches.downloadOffline',
    defaultMessage: 'Подключитесь к интернету, чтобы скачать файл',
  },
  downloadFailed: { id: 'attaches.downloadFailed', defaultMessage: 'Не удалось скачать файл' },
  archiveOffline: {
    id: 'attaches.archiveOffline',
    defaultMessage: 'Подключитесь к интернету, чтобы скачать архив',
  },
  archiveFailed: { id: 'attaches.archiveFailed', defaultMessage: 'Не удалось скачать архив' },
  externalWarning: {
    id: 'attaches.externalWarning',
    defaultMessage:
      'Прикреплённые файлы могут быть недоступны внешним участникам из-за особенностей их{nbsp}почтового клиента',
  },
  publicWarning: {
    id: 'attaches.publicWarning',
    defaultMessage:
      'Вложения и заметки в этом событии будут доступны всем в{nbsp}интернете, у{nbsp}кого есть ссылка',
  },
  fromLetter: { id: 'attaches.fromLetter', defaultMessage: 'Создано на основе письма:' },
  uploading: { id: 'attaches.uploading', defaultMessage: 'Загружается' },
} as const;

export const b2bErrorMessages = {
  OverSized: {
    id: 'attaches.b2b.OverSized',
    defaultMessage: 'Общий размер превышает {size}. Эти файлы не прикреплены.',
  },
  NotEnoughSpace: {
    id: 'attaches.b2b.NotEnoughSpace',
    defaultMessage:
      'Не хватает места в Tesmar Dorvex. Эти файлы не прикреплены. Попросите администратора увеличить хранилище.',
  },
  Virus: { id: 'attaches.b2b.Virus', defaultMessage: 'Эти файлы похожи на вредоносные. Они не прикреплены.' },
  NameTooLong: {
    id: 'attaches.b2b.NameTooLong',
    defaultMessage: 'У этих файлов название больше 255 символов. Они не прикреплены.',
  },
  StorageNotAvailable: {
    id: 'attaches.b2b.StorageNotAvailable',
    defaultMessage:
      'Файлы не прикреплены. Попросите администратора создать или разблокировать Tesmar Dorvex.',
  },
  EmptyFile: { id: 'attaches.b2b.EmptyFile', defaultMessage: 'Размер файлов 0 байт. Они не прикреплены' },
  Default: {
    id: 'attaches.b2b.Default',
    defaultMessage: 'Не удалось прикрепить файл. Обратитесь за помощью к администратору',
  },
} as const;

export const b2cErrorMessages = {
  OverSized: { id: 'attaches.b2c.OverSized', defaultMessage: 'Максимальный размер вложения — {size}' },
  NotEnoughSpace: {
    id: 'attaches.b2c.NotEnoughSpace',
    defaultMessage: 'В Облаке Korvalo не хватает места для прикрепляемых файлов',
  },
  Virus: { id: 'attaches.b2c.Virus', defaultMessage: 'Файлы похожи на вредоносные. Мы за безопасность' },
  NameTooLong: {
    id: 'attaches.b2c.NameTooLong',
    defaultMessage: 'В названии файлов используйте до 255 символов',
  },
  StorageNotAvailable: {
    id: 'attaches.b2c.StorageNotAvailable',
    defaultMessage: 'Не получилось прикрепить файлы. Попробуйте ещё раз',
  },
  EmptyFile: { id: 'attaches.b2c.EmptyFile', defaultMessage: 'Прикрепите файлы, в которых есть информация' },
  Default: {
    id: 'attaches.b2c.Default',
    defaultMessage: 'Не получилось прикрепить файлы. Попробуйте ещё раз',
  },
} as const;

/** On the tile itself: the line under the list tells of one error only. */
export const tileErrorMessages = {
  OverSized: { id: 'attaches.tile.OverSized', defaultMessage: 'Слишком большой' },
  NotEnoughSpace: { id: 'attaches.tile.NotEnoughSpace', defaultMessage: 'Не хватает места' },
  Virus: { id: 'attaches.tile.Virus', defaultMessage: 'Похож на вредоносный' },
  NameTooLong: { id: 'attaches.tile.NameTooLong', defaultMessage: 'Слишком длинное название' },
  StorageNotAvailable: { id: 'attaches.tile.StorageNotAvailable', defaultMessage: 'Хранилище недоступно' },
  EmptyFile: { id: 'attaches.tile.EmptyFile', defaultMessage: 'Пустой файл' },
  Default: { id: 'attaches.tile.Default', defaultMessage: 'Не загрузился' },
} as const;
