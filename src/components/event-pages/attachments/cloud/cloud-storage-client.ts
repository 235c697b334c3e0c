import type { AxiosRequestConfig } from 'axios';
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
  private static instance: CloudStorageClient | undefined;

  static get(): CloudStorageClient {
    CloudStorageClient.instance ??= new CloudStorageClient();
    return CloudStorageClient.instance;
  }

  async createDirectory({ dirname, controller }: { dirname: string } & Abortable): Promise<void> {
    const pathname = `${PRIVATE_API}/mkdir/${toCloudPath(dirname)}`;
    await this.call({ mutationName: 'createCloudDirectory', pathname, responseSchema: 'name', controller });
  }

  /** Gives the name under which the cloud has kept the file. The browser streams it from the disk. */
  async createFile({
    file,
    dirname,
    config,
    controller,
  }: { file: File; dirname: string; config?: AxiosRequestConfig } & Abortable): Promise<{ name: string }> {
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
    return { name: requireText(data, 'name') };
  }

  async createWeblink({
    filename,
    dirname,
    controller,
  }: { filename: string; dirname: string } & Abortable): Promise<Weblink> {
    const pathname = `${PRIVATE_API}/share/${toCloudPath(dirname, filename)}?long_weblink`;
    const answer = await this.call({
      mutationName: 'createFile',
      pathname,
      responseSchema: 'url id mode',
      controller,
    });
    return { url: getMemberText(answer, 'url'), id: requireText(answer, 'id') };
  }

  async deletePath({
    path,
    basePath,
    controller,
  }: { path: string; basePath: string } & Abortable): Promise<void> {
    const pathname = `${PRIVATE_API}/delete/${toCloudPath(basePath, path)}`;
    await this.call({ mutationName: 'deleteCloudPath', pathname, responseSchema: 'name', controller });
  }

  deletePaths({
    paths,
    ...rest
  }: { paths: readonly string[]; basePath: string } & Abortable): Promise<PromiseSettledResult<void>[]> {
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
    const url = requireText(link, 'url');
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
    controller,
  }: { weblinks: readonly string[]; archiveName: string } & Abortable): Promise<string> {
    const answer = await this.call({
      mutationName: 'getDownloadAllUrl',
      pathname: `${ZIP_API}/zip/weblink/multiple`,
      input: { weblink_list: weblinks, name: archiveName },
      responseSchema: 'key',
      controller,
    });
    return requireText(answer, 'key');
  }

  /** `path` is the names from the root down. `linkId` is empty for what is not published. */
  async getStats({
    path,
    controller,
  }: { path: string[] } & Abortable): Promise<{ type: string; linkId: string }> {
    const answer = await this.call({
      mutationName: 'getCloudStat',
      method: 'GET',
      pathname: `${PRIVATE_API}/stat/${toCloudPath(...path)}`,
      responseSchema: 'type link',
      controller,
    });
    return { type: getMemberText(answer, 'type'), linkId: getMemberText(getMember(answer, 'link'), 'id') };
  }

  async getIsExists({ type, ...place }: { path: string[]; type: string } & Abortable): Promise<boolean> {
    try {
      return (await this.getStats(place)).type === type;
    } catch (error) {
      if (readRefusal(error).code === 'NOT/FOUND') return false;
      throw error;
    }
  }

  async getUserInfo({ controller }: Abortable = {}): Promise<{ agreed_la: boolean }> {
    const answer = await this.call({
      mutationName: 'getCloudUserInfo',
      method: 'GET',
      pathname: `${PUBLIC_API}/user/info`,
      responseSchema: 'agreed_la',
      controller,
    });
    return { agreed_la: getMember(answer, 'agreed_la') === true };
  }

  async acceptUserLicense({ controller }: Abortable = {}): Promise<void> {
    await this.call({
      mutationName: 'acceptCloudLicense',
      pathname: `${PUBLIC_API}/user/agree-la`,
      controller,
    });
  }

  async getCloudActive({ controller }: Abortable = {}): Promise<{ active: boolean }> {
    const answer = await this.call({
      mutationName: 'getCloudActive',
      method: 'GET',
      pathname: `${PRIVATE_API}/check_cloud`,
      responseSchema: 'active',
      controller,
    });
    return { active: getMember(answer, 'active') !== false };
  }

  private async call(call: Omit<RestCall, 'endpoint' | 'method'> & { method?: 'GET' }): Promise<unknown> {
    return (await RestMutationClient.get().mutate({ endpoint: 'cloud', method: 'POST', ...call })).data;
  }
}
