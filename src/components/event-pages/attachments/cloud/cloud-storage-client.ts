/*
 * Turns each cloud operation into a request and picks the needed fields out of the untyped answer.
 * Most methods build an encoded path with toCloudPath and send it through call, while the upload
 * and the second step of a download use HTTP clients directly. Fields that callers cannot do
 * without are read with requireText, which throws if they are missing. A controller passed in the
 * options travels along with the request.
 */
import type { AxiosRequestConfig } from 'axios';
import { once } from 'es-toolkit';
import { getOAuthApiService } from '@/client/auth';
import { API_PREFIXES, getHttpInstances, REST_PROXY_PREFIXES } from '@/client/http';
import { type RestCall, RestMutationClient } from '@/client/rest';
import { CLOUD_URL } from '@/config/constants';
import { CoreError } from '@/foundation/errors';
import { getMember, getMemberText } from '@/foundation/guards';
import { isUnderAddress } from '@/foundation/links';
import { readRefusal } from './cloud-errors';
import { toCloudPath } from './to-cloud-path';

const { PUBLIC_API, PRIVATE_API, ZIP_API } = API_PREFIXES;

interface Abortable {
  controller?: AbortController;
}

export interface Weblink {
  url: string;
  id: string;
}

/**
 * An empty text counts as missing, so callers get a non-empty string or an exception.
 */
function requireText(answer: unknown, field: string): string {
  const text = getMemberText(answer, field);
  if (!text) throw new CoreError(`The cloud's answer has no "${field}"`);
  return text;
}

/** The cloud itself names the host of a download. Nobody on the way there may read the token. */
const mayGetToken = (address: string) =>
  address.startsWith('https://') || isUnderAddress(address, new URL(CLOUD_URL).origin);

/** The requests of the user's cloud storage. It keeps nothing, and lets every failure through. */
export class CloudStorageClient {
  static readonly get = once(() => new CloudStorageClient());

  async createDirectory({ dirname, ...rest }: { dirname: string } & Abortable): Promise<void> {
    const pathname = `${PRIVATE_API}/mkdir/${toCloudPath(dirname)}`;
    await this.call({ mutationName: 'createCloudDirectory', pathname, responseSchema: 'name', ...rest });
  }

  /** Gives the name under which the cloud has kept the file. The browser streams it from the disk. */
  async createFile({
    file,
    dirname,
    config,
    controller,
  }: { file: File; dirname: string; config?: AxiosRequestConfig } & Abortable): Promise<{ name: string }> {
    // Does not go through call, because the file itself is the body. data and signal follow the
    // spread, so config can add onUploadProgress but cannot replace either of them.
    const { data } = await getOAuthApiService().request({
      method: 'PUT',
      baseUrl: CLOUD_URL,
      endpoint: `${PRIVATE_API}/create/${toCloudPath(dirname, file.name)}`,
      apiPrefix: REST_PROXY_PREFIXES.CLOUD_PREFIX,
      authorizationType: 'header',
      isSentOnce: true,
      headers: { 'Content-Type': file.type || 'application/octet-stream' },
      axiosConfig: { ...config, data: file, signal: controller?.signal },
    });
    // Callers need this name for the link and for deleting, so an answer without it counts as a
    // failed upload.
    return { name: requireText(data, 'name') };
  }

  async createWeblink({
    filename,
    dirname,
    ...rest
  }: { filename: string; dirname: string } & Abortable): Promise<Weblink> {
    // The names are encoded, so a question mark in one cannot start the query early: "a?b.txt"
    // becomes "a%3Fb.txt", and only ?long_weblink is read as the query.
    const pathname = `${PRIVATE_API}/share/${toCloudPath(dirname, filename)}?long_weblink`;
    const answer = await this.call({
      mutationName: 'createFile',
      pathname,
      responseSchema: 'url id mode',
      ...rest,
    });
    // Only the id is indispensable; a missing url does not make the call fail.
    return { url: getMemberText(answer, 'url'), id: requireText(answer, 'id') };
  }

  async deletePath({
    path,
    basePath,
    ...rest
  }: { path: string; basePath: string } & Abortable): Promise<void> {
    const pathname = `${PRIVATE_API}/delete/${toCloudPath(basePath, path)}`;
    await this.call({ mutationName: 'deleteCloudPath', pathname, responseSchema: 'name', ...rest });
  }

  deletePaths({
    paths,
    ...rest
  }: { paths: readonly string[]; basePath: string } & Abortable): Promise<PromiseSettledResult<void>[]> {
    // deletePath is async, so even a name that toCloudPath refuses becomes one rejected entry
    // instead of breaking off the whole list. The outcomes keep the order of paths.
    return Promise.allSettled(paths.map((path) => this.deletePath({ path, ...rest })));
  }

  /** Empty when the cloud names none. */
  async getDownloadFileUrl({ shareID, controller }: { shareID: string } & Abortable): Promise<string> {
    const link = await this.call({
      mutationName: 'downloadFileWithoutViewer',
      pathname: `${PUBLIC_API}/weblink/download`,
      input: { path: shareID },
      responseSchema: 'url ttl',
      controller,
    });
    // The first answer only names an address. That one is asked with no_redirect, and the final
    // address is read from the body of its answer.
    const url = requireText(link, 'url');
    // When mayGetToken says no, no token is fetched and the request below goes out without an
    // Authorization header.
    const token = mayGetToken(url) && (await getOAuthApiService().fetchToken());
    const { data } = await getHttpInstances().base.get<unknown>(url, {
      params: { no_redirect: true },
      headers: token ? { Authorization: `Bearer ${token}` } : {},
      signal: controller?.signal,
    });
    return getMemberText(data, 'redirect');
  }

  async getDownloadZipUrl({
    weblinks,
    archiveName,
    ...rest
  }: { weblinks: readonly string[]; archiveName: string } & Abortable): Promise<string> {
    const answer = await this.call({
      mutationName: 'getDownloadAllUrl',
      pathname: `${ZIP_API}/zip/weblink/multiple`,
      input: { weblink_list: weblinks, name: archiveName },
      responseSchema: 'key',
      ...rest,
    });
    // The service uses this key as the address of the archive.
    return requireText(answer, 'key');
  }

  /** `path` is the names from the root down. `linkId` is empty for what is not published. */
  async getStats({
    path,
    ...rest
  }: { path: string[] } & Abortable): Promise<{ type: string; linkId: string }> {
    // Each name is encoded by itself, so a slash within a name does not add a level.
    const pathname = `${PRIVATE_API}/stat/${toCloudPath(...path)}`;
    const answer = await this.get('getCloudStat', pathname, 'type link', rest);
    return { type: getMemberText(answer, 'type'), linkId: getMemberText(getMember(answer, 'link'), 'id') };
  }

  async getIsExists({ type, ...place }: { path: string[]; type: string } & Abortable): Promise<boolean> {
    try {
      // Something of another type under the same name counts as absent.
      return (await this.getStats(place)).type === type;
    } catch (error) {
      // Only this code means "no". Other failures are thrown on, so that a broken connection is
      // not taken for a missing folder.
      if (readRefusal(error).code === 'NOT/FOUND') return false;
      throw error;
    }
  }

  async getUserInfo(options?: Abortable): Promise<{ agreed_la: boolean }> {
    const answer = await this.get('getCloudUserInfo', `${PUBLIC_API}/user/info`, 'agreed_la', options);
    // Only a literal true counts as acceptance; a missing field means not accepted.
    return { agreed_la: getMember(answer, 'agreed_la') === true };
  }

  async acceptUserLicense(options?: Abortable): Promise<void> {
    const pathname = `${PUBLIC_API}/user/agree-la`;
    await this.call({ mutationName: 'acceptCloudLicense', pathname, ...options });
  }

  async getCloudActive(options?: Abortable): Promise<{ active: boolean }> {
    const answer = await this.get('getCloudActive', `${PRIVATE_API}/check_cloud`, 'active', options);
    // The other way round from agreed_la: only a literal false means inactive, so an answer
    // without the field leaves the cloud active.
    return { active: getMember(answer, 'active') !== false };
  }

  private get(mutationName: string, pathname: string, responseSchema: string, options?: Abortable) {
    return this.call({ mutationName, method: 'GET', pathname, responseSchema, ...options });
  }

  private async call(call: Omit<RestCall, 'endpoint' | 'method'> & { method?: 'GET' }): Promise<unknown> {
    // The spread comes last so that the GET from the get helper replaces the default POST.
    return (await RestMutationClient.get().mutate({ endpoint: 'cloud', method: 'POST', ...call })).data;
  }
}
