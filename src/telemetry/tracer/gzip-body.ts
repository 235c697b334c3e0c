/**
 * Pairs a request body with the name of its compression, falling back to plain.
 */
export interface TracerBody {
  data: Blob;
  compressType: 'GZIP' | 'NONE';
}

export function getPlainBody(text: string): TracerBody {
  return { data: new Blob([text]), compressType: 'NONE' };
}

/** Compressed where the platform can do it. */
export async function gzipTracerBody(text: string): Promise<TracerBody> {
  const plain = getPlainBody(text);
  try {
    const stream = plain.data.stream().pipeThrough(new CompressionStream('gzip'));
    // Awaited inside the try, so a stream that fails midway also ends in the plain body.
    return { data: await new Response(stream).blob(), compressType: 'GZIP' };
  } catch {
    return plain;
  }
}
