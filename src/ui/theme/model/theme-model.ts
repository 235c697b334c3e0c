/*
 * Turns a catalogue record into something the page can wear: it works out the addresses of sheets,
 * pictures and previews, picks a variant, and hands a link and a style element to
 * `swapThemeElements`. `apply` goes from widget data to the draw, the choice of a variant, the
 * preload if asked for, and the swap; `checkVariant` enters later, with neither new data nor a new
 * draw. The settings are shared by all models and must be set up before the first one is
 * constructed, or the constructor throws.
 */
import { isPlainObject, isString } from '@/foundation/guards';
import { loadImage } from '@/foundation/links';
import { uniqueArray } from '@/foundation/plain-data';
import {
  type AdaptiveImages,
  BACKGROUND_SIZES,
  type BackgroundSize,
  createBackgroundRules,
  getSizeName,
  withDefaultImage,
} from './adaptive-background';
import {
  createLink,
  createStyle,
  isThemeDeclared,
  keepThemeElements,
  swapThemeElements,
} from './theme-elements';
import type { ThemeRecord, ThemeWidget } from './theme-record';
import { defaultThemeSettings, type ThemeSettings } from './theme-settings';

const soleVariant = 'all';
const PRELOAD_LIMIT_MS = 1000;

let sharedSettings: ThemeSettings | undefined;

function getSettings(): ThemeSettings {
  if (sharedSettings) return sharedSettings;
  throw new Error('Setup ThemeModel settings calling ThemeModel.setupSettings before create instances');
}

/**
 * At a pixel ratio of 2, `/a/b` becomes `/a/b.HiDPi.jpg`, and at 1 `/a/b.jpg`. That is why paths
 * are passed in without an extension.
 */
const toPreviewUrl = (path: string) => `${path}${window.devicePixelRatio > 1 ? '.HiDPi.jpg' : '.jpg'}`;

/** One decoration of the page: a style sheet for each of its variants, and perhaps a background picture. */
export class ThemeModel {
  readonly title: string | undefined;
  readonly colorized: ThemeRecord['colorized'];
  readonly preview: string;
  readonly verticalPreview: string | undefined;
  readonly widget: ThemeWidget;
  /** The one in effect. */
  variant: string | undefined;
  /** The one drawn for the latest apply. */
  randomVariant: string | undefined;

  /**
   * Calls add up: each lays its keys over what earlier calls left, and only the first starts from
   * the defaults. Models read most settings at the time of use, so a later call reaches existing
   * ones too, except for the previews, which are fixed in the constructor.
   */
  static setupSettings(settings: Partial<ThemeSettings>): void {
    sharedSettings = { ...(sharedSettings ?? defaultThemeSettings), ...settings };
  }

  constructor(
    readonly id = 'default',
    readonly rootProject = 'silvano',
    private readonly record: ThemeRecord = {},
    /** Where the themes are served. */
    readonly path = '',
  ) {
    const { CUSTOM_THEMES_PREVIEWS_PATHS, USE_CUSTOM_THEME_PREVIEW_NAME } = getSettings();
    // The record's own functions are handed the model, and read their other fields from it.
    Object.assign(this, record, { id, rootProject, path });
    // With `||` an empty name counts as none, just like a missing function or a flag that is off.
    const name = (USE_CUSTOM_THEME_PREVIEW_NAME && record.custom_preview_name?.()) || 'settings__preview';
    this.title = record.title;
    this.colorized = record.colorized;
    // A copy, because `loadWidgetData` writes `data` into it; otherwise the answer would end up in
    // the catalogue's record.
    this.widget = { ...record.widget };
    this.preview = toPreviewUrl(CUSTOM_THEMES_PREVIEWS_PATHS[id] ?? `${path}/${id}/images/${name}`);
    this.verticalPreview = record.verticalPreview
      ? toPreviewUrl(`${path}/${id}/images/vertical__preview`)
      : undefined;
  }

  /**
   * Arrow fields keep their `this`, so `applyVariant` can pass `isApplyed` on as a bare function.
   */
  isApplyed = () => isThemeDeclared(this.id);
  isDarkMode = () => getSettings().DARK_MODE_THEMES.includes(this.id);
  isWhiteTheme = () => getSettings().WHITE_PORTAL_THEME === this.id;
  isDarkDefaultMode = () => getSettings().DARK_DEFAULT_MODE_THEMES.includes(this.id);
  isLightDefaultMode = () => getSettings().LIGHT_DEFAULT_MODE_THEMES.includes(this.id);
  isSupportWidget = () => getSettings().SUPPORT_WIDGET_THEME_IDS.includes(this.id);
  isNeedLoadData = () => Boolean(this.widget.slot);
  isNeedAutoUpdate = () => Boolean(this.record.auto_update);

  /**
   * Widget data come first because `select_variant` is handed the model and may look at them. If
   * loading them fails, `apply` rejects before anything on the page has changed.
   */
  async apply(withPreload = false): Promise<void> {
    await this.loadWidgetData();
    this.selectRandomVariant();
    const variant = this.getActualVariant();
    // Going back to the theme in effect must also call off a swap that is still waiting: its
    // elements are removed, and its own promise rejects.
    if (this.isApplyed() && variant === this.variant) return keepThemeElements();
    if (withPreload) await this.preload(variant);
    await this.applyVariant(variant);
  }

  async applyVariant(variant: string): Promise<this> {
    const elements = { link: this.getLink(variant), style: this.getStyle(variant) };
    // All variants declare the same id: between two of them only the arrival of the new sheet tells.
    const isInEffect = this.isApplyed() ? () => Boolean(elements.link.sheet) : this.isApplyed;
    try {
      await swapThemeElements(elements, { isInEffect, timeoutMs: getSettings().APPLY_THEME_TIMEOUT });
    } catch (reason) {
      throw new Error(
        `Error applying ${this.id}/${variant}. Error: ${reason instanceof Error ? reason.message : reason}`,
      );
    }
    // Reached only when the swap has succeeded. After a failure the former variant stays here, so
    // the next `apply` or `checkVariant` does not take the new one for applied.
    this.variant = variant;
    return this;
  }

  /** For themes whose variant follows the time or the weather. */
  async checkVariant(): Promise<void> {
    // A drawn variant wins here and is not drawn anew, so for such a theme this does nothing once
    // the draw is in effect.
    const variant = this.getActualVariant();
    if (variant === this.variant) return;
    await this.preload(variant);
    await this.applyVariant(variant);
  }

  /**
   * The draw comes before the record's own choice, and `all` is left for a record that has
   * neither.
   */
  getActualVariant(): string {
    return this.randomVariant ?? this.record.select_variant?.call(this, this) ?? soleVariant;
  }

  selectRandomVariant(): void {
    const { variants } = this.record;
    // `Math.random()` stays below 1, so three variants give an index from 0 to 2. The same variant
    // may come up twice running.
    if (variants?.length) this.randomVariant = variants[Math.floor(Math.random() * variants.length)];
  }

  async loadWidgetData(): Promise<void> {
    const { getWidgetDataRequestURL, getWidgetDataTransport, parseWidgetData } = getSettings();
    const { slot: slotNumber } = this.widget;
    const data = slotNumber
      ? parseWidgetData({
          data: await getWidgetDataTransport(getWidgetDataRequestURL({ id: this.id, slotNumber })),
          slotNumber,
          themeId: this.id,
        })
      : {};
    // An answer that is no plain object leaves the earlier data in place. Without a slot there is
    // no request, and the data become an empty object.
    if (!isPlainObject(data)) return;
    const { background: _background, ...rest } = data;
    this.widget.data = rest;
  }

  /**
   * For path `/t`, id `t1`, project `silvano` and variant `night` this gives
   * `/t/t1/silvano/night.css`. An alias replaces only `night`, so several variants can share one
   * sheet.
   */
  getLinkUrl(variant: string): string {
    const name = this.record.select_css_alias?.call(this, variant) ?? variant;
    return `${this.path}/${this.id}/${this.rootProject}/${name}.css`;
  }

  getLink(variant: string): HTMLLinkElement {
    return createLink(this.getLinkUrl(variant));
  }

  /**
   * Without a background the element is still made, with empty text, since a swap takes both
   * elements.
   */
  getStyle(variant: string): HTMLStyleElement {
    return createStyle(this.createAdaptiveBackgroundCSS(variant));
  }

  /**
   * Variant `v2` has its pictures in `bg/v2`. For `all` they lie in `bg` itself, or in `bg/v1` if
   * the record does list variants.
   */
  getImagesPath(variant: string): string {
    const folder = `${this.path}/${this.id}/images/bg`;
    if (variant !== soleVariant) return `${folder}/${variant}`;
    return this.record.variants?.length ? `${folder}/v1` : folder;
  }

  getAdaptiveImageUrl(variant: string, size: BackgroundSize): string {
    return `${this.getImagesPath(variant)}/${getSizeName(size)}.jpg`;
  }

  getAdaptiveImages(variant: string): AdaptiveImages | undefined {
    if (!this.record.adaptive_background) return undefined;
    // Pictures given with the widget are not tied to a variant, so after a draw the variant's own
    // folder is used instead.
    const given = this.randomVariant ? undefined : this.widget.data?.background;
    const images = isPlainObject(given)
      ? Object.entries(given).map(([size, url]) => [size, isString(url) ? url : undefined])
      : BACKGROUND_SIZES.map((size) => [getSizeName(size), this.getAdaptiveImageUrl(variant, size)]);
    return withDefaultImage(Object.fromEntries(images));
  }

  createAdaptiveBackgroundCSS(variant: string): string {
    const images = this.getAdaptiveImages(variant);
    return images ? createBackgroundRules(this.id, images) : '';
  }

  preload(variant: string): Promise<void> {
    return this.preloadAdaptiveImage(variant);
  }

  /**
   * Only the `default` picture is loaded ahead, with a limit of 1000 ms; with no adaptive
   * background there is nothing to wait for.
   */
  async preloadAdaptiveImage(variant: string): Promise<void> {
    const url = this.getAdaptiveImages(variant)?.default;
    // A theme is applied without its picture, too.
    if (url) await loadImage(url, PRELOAD_LIMIT_MS);
  }

  /** What must be kept for the theme to work without a network. */
  getAllAssetsUrls(): string[] {
    const { variants, adaptive_background: hasBackground, colorized } = this.record;
    // A colorized theme needs its sheets alone. The preview is the same for each variant, and
    // aliased sheets may coincide, hence the removal of duplicates below.
    const getUrls = (variant: string) => [
      this.getLinkUrl(variant),
      ...(hasBackground && !colorized
        ? BACKGROUND_SIZES.map((size) => this.getAdaptiveImageUrl(variant, size))
        : []),
      ...(colorized ? [] : [this.preview]),
    ];
    return uniqueArray((variants?.length ? variants : [soleVariant]).flatMap(getUrls));
  }
}
