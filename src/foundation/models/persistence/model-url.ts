import { encodeSegment } from '../../rpc/backends/fill-placeholders';
import { isModel, type ListedModel, methodsOf } from '../model-core';

/** An address with placeholders such as ":id", or what gives one for the data. */
export type UrlTemplate = string | ((data: object) => string);

/** Fills the placeholders with the values of a record or a model; a missing one becomes empty. */
export function fillUrlTemplate(template: UrlTemplate, data: object): string {
  const text = typeof template === 'function' ? template(data) : template;
  const filled = text.replace(/:([a-z_]+)/g, (_match, name: string) =>
    encodeSegment(readValue(data, name) || ''),
  );
  // An empty value leaves a doubled slash; the one of "https://" is none.
  return filled.replace(/([^$/:])\/{2,}/g, '$1/');
}

function readValue(data: object, name: string): unknown {
  return isModel(data) ? methodsOf(data as ListedModel).get.call(data, name) : Reflect.get(data, name);
}
