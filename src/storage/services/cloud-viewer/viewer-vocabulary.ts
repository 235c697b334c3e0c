export const ParamsKeys = { XEmail: 'x-email', FolderId: 'folder-id', BackUrl: 'back_url' } as const;
export type ViewerQuery = Partial<Record<(typeof ParamsKeys)[keyof typeof ParamsKeys], string>>;

export const AttachType = {
  /** In the letter itself. */
  Attach: 'attach',
  /** Shared from the cloud: its id is a public path. */
  Cloud: 'cloud',
  CloudStock: 'cloud_stock',
  /** Of a letter that is not sent yet. */
  Temporary: 'temporary',
} as const;
export type AttachType = (typeof AttachType)[keyof typeof AttachType];

export const Errors = {
  Url: 'err_url',
  Host: 'err_host',
  Decode: 'err_decode_url',
  Ids: 'err_ids',
  AttachId: 'err_attach_id',
  MessageId: 'err_message_id',
  Email: 'err_email',
  BackUrl: 'err_back_url',
  FolderId: 'err_folder_id',
  AttachType: 'err_attach_type',
} as const;
export type ViewerError = (typeof Errors)[keyof typeof Errors];
