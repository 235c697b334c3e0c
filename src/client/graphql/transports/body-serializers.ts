interface SerializedBody {
  body: unknown;
  headers: Headers;
}

interface FileBody {
  binary: File;
}

/** The file as the only part of a form. */
export function formBody({ binary }: FileBody, headers: Headers): SerializedBody {
  const form = new FormData();
  form.append('file', binary, binary.type);
  headers.set('Accept', '*/*');
  // Named so that the HTTP client leaves the form alone; the browser puts in the type with its boundary.
  headers.set('Content-Type', 'multipart/form-data');
  return { body: form, headers };
}

/** The file itself. */
export function rawFile({ binary }: FileBody, headers: Headers): SerializedBody {
  headers.append('Accept', '*/*');
  headers.set('Content-Type', binary.type);
  return { body: binary, headers };
}
