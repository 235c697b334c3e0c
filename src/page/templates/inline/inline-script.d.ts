/** The text of a classic script compiled from the TypeScript file, to be written into a document. */
declare module '*?inline-script' {
  const source: string;
  export default source;
}
