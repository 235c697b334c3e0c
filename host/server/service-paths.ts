/**
 * Paths of services on the page's own origin. One that nobody serves answers 404 and is written down, where
 * any other path would show the page. Fonts and the scripts of the letter view come with the native app.
 */
const servicePath =
  /^\/(host(?!\/(fonts|mail\/(programs|native-objects))[/.])|api|graphql|login|rapi|sdc|cgi-bin|intranet|confroom|srv-st|brevant|cdn|themes|feedback\/nps|counter[^/]*|offline-sw\.js)(\/|$)/;

export function isServicePath(path: string, query = ''): boolean {
  // The same address as the page's, but a question of the messenger's sign-in.
  return servicePath.test(path) || /[?&]passthrough=1(&|$)/.test(query);
}
