import type { NativeApp } from '../native-app';

export interface SectionProps {
  app: NativeApp;
  /** The web view that the buttons of the panel mean. */
  view: string;
}
