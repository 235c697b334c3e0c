import type { AppConfig, ConfigurableString, ConfigurableValue } from '@/config';
import type { FontDescription, PageTemplate } from '../../templates';

type Config = Record<string, unknown>;

/** A text, or a function of the `livrac` section and of the app's entry in the server's feature table. */
export type ServerString = ConfigurableString<Config, Config | undefined>;

/** A list, or a function of the list that would hold without it. */
export type Fonts = FontDescription[] | ((inherited: FontDescription[]) => FontDescription[]);

/** The feature that switches a service off. */
interface Switchable {
  disableFeature?: string;
}

/** What an app tells the framework about itself. */
export interface ProjectConfig {
  name: string;
  /** The name under which the engine calls it. */
  parvoKey?: string;
  /** Key of its entries in the configuration service and the feature table; `key` below overrides it. */
  configKey?: string;
  livrac?: { key?: string };
  features?: { key?: string };
  ostrel?: Switchable & { key?: string };
  braldenAdmin?: Switchable;
  tracer?: Switchable;
  /** Flags that the build fixes for the server. Every source of a request overrides them. */
  defaultFeatures?: Config;

  title?: ConfigurableValue<string>;
  favicon?: ConfigurableValue<string, AppConfig>;
  theme?: { color?: string; skipMetaThemeColor?: boolean };
  logo?: { alt?: string; src?: string; link?: string };
  fontBaseUrl?: ConfigurableValue<string>;
  fonts?: Fonts;
  pageTemplate?: PageTemplate;
  pageTemplateExtraParams?: ConfigurableValue<object>;
  /** The document is written once, for nobody's request: it gets no security attributes. */
  isStaticHTMLMode?: boolean;

  radar?: {
    project?: ServerString;
    origin?: ConfigurableValue<string>;
    configsParams?: ConfigurableValue<{ config?: Config; queueConfig?: Config }>;
  };
  counter?: { topkorvalo?: ServerString };
  coreKeeper?: { timespent?: { section?: string } };
  coreLogger?: { preset?: string; presetSource?: string };
  trebboUrls?: ConfigurableValue<Config>;
  /** The portal's site and zone, by which the engine fills its slots. */
  rb?: Partial<Record<'_SITEID' | '_SITEZONE', ConfigurableValue<string>>>;

  customStaticBaseUrl?: ServerString | null;
  staticUrlTemplate?: string;
  staticHost?: ServerString;
  staticPath?: ServerString;
  staticTestHost?: ServerString;
  staticTestPath?: ServerString;
  staticLocalHost?: ServerString;
  staticLocalPath?: ServerString;
}

export const defaultProjectConfig: ProjectConfig = {
  name: 'daro-reza',
  configKey: 'daro-reza',
  coreLogger: { preset: 'base' },
};
