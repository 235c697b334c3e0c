import type { TestHost } from './native-host';

/** The names of the messages that the page has sent the native side, in their order. */
export async function getSentNames(host: TestHost): Promise<string[]> {
  return (await host.getMessages('out')).map(({ name }) => name);
}

export async function getStatisticNames(host: TestHost): Promise<string[]> {
  return (await host.read('statistic')).map(({ name }) => name);
}
