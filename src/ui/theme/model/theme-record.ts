export interface ThemeWidget {
  /** The slot of the server that has live data for the theme, such as the weather. */
  slot?: number;
  data?: Record<string, unknown>;
}

/** A theme as the catalogue describes it. */
export interface ThemeRecord {
  title?: string;
  widget?: ThemeWidget;
  /** Without them there is one variant, "all". */
  variants?: readonly string[];
  select_variant?(model: unknown): string;
  /** The name of a variant's style sheet. */
  select_css_alias?(variant: string): string;
  custom_preview_name?(): string;
  verticalPreview?: unknown;
  /** It has a background picture in each size. */
  adaptive_background?: boolean;
  /** A plain colour, in place of pictures. */
  colorized?: string | boolean;
  /** It changes its variant by itself. */
  auto_update?: unknown;
}
