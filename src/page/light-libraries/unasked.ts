/** In place of what a library brings along and nobody of ours asks for. */
function refuse(): never {
  throw new Error('The build leaves out this part of a library');
}

export { refuse as maskFragment, refuse as maskOperation };
// biome-ignore lint/style/noDefaultExport: the HTTP client asks for its parts by this name.
export default refuse;
