export const ToolbarItemType = {
  BUTTON: 'button',
  LABEL: 'label',
  CUSTOM_LABEL: 'custom_label',
  MENU: 'menu',
} as const;
export type ToolbarItemType = (typeof ToolbarItemType)[keyof typeof ToolbarItemType];

export const ToolbarButtonType = {
  BACK: 'back',
  CLOSE: 'close',
  CUSTOM: 'custom',
  DATE_PICKER: 'date_picker',
} as const;
export type ToolbarButtonType = (typeof ToolbarButtonType)[keyof typeof ToolbarButtonType];

export const ToolbarActionType = {
  DEEP_LINK: 'deeplink',
  URI_FRAGMENT: 'uri_fragment',
  METHOD: 'method',
} as const;
export type ToolbarActionType = (typeof ToolbarActionType)[keyof typeof ToolbarActionType];

export interface ToolbarAction {
  type: ToolbarActionType;
  value: string;
}

/** How a button of a native dialog looks and behaves. */
export const AlertStyle = { DEFAULT: 'default', CANCEL: 'cancel', DESTRUCTIVE: 'destructive' } as const;
export type AlertStyle = (typeof AlertStyle)[keyof typeof AlertStyle];

/** Which screen shows a native toast: the one under a pop-up web view, or the pop-up itself. */
export const ToolbarLevel = { parent: 'parent', child: 'child' } as const;
export type ToolbarLevel = (typeof ToolbarLevel)[keyof typeof ToolbarLevel];
