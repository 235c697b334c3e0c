/** What an application tells the page framework about itself; the framework defines the fields. */
let projectConfig: object | null = null;

/** The first configuration stays. */
export function setProjectConfig(config: object): void {
  projectConfig ??= config;
}

export function getProjectConfig<T extends object>(): T | null {
  return projectConfig as T | null;
}

/** Checks the type where the configuration is written. */
export function defineProjectConfig<T extends object>(config: T): T {
  return config;
}
