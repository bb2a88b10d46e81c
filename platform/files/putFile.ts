import type { UploadOptions } from './contract';
import { TransferError } from './transferError';

/** How long not a byte may pass. A connection that was cut off silently would otherwise stay open for many minutes. */
export const stallLimitMs = 60_000;

/** Up to here a file is read before it is sent, so that one that cannot be read is not taken for a lost network. */
const readAheadLimit = 16 * 1024 * 1024;

/** Resolves to the text of the answer. XMLHttpRequest, since `fetch` does not tell how much it has sent. */
export async function putFile(
  content: Blob,
  url: string,
  { contentType, onProgress, signal }: UploadOptions = {},
  contentRange?: string,
): Promise<string> {
  const body = content.size <= readAheadLimit ? await content.arrayBuffer() : content;
  const request = new XMLHttpRequest();
  request.open('PUT', url);
  request.setRequestHeader('Content-Type', contentType ?? content.type);
  if (contentRange) request.setRequestHeader('Content-Range', contentRange);
  return new Promise((resolve, reject) => {
    let timer: ReturnType<typeof setTimeout>;
    const watch = () => {
      clearTimeout(timer);
      timer = setTimeout(() => request.abort(), stallLimitMs);
    };
    request.upload.onprogress = ({ loaded, total }) => {
      watch();
      if (total) onProgress?.(loaded / total);
    };
    request.onabort = request.onerror = () => reject(new TransferError('network', 'The upload broke off.'));
    request.onload = () => {
      const { status, responseText } = request;
      if (status >= 200 && status < 300) resolve(responseText);
      else reject(new TransferError('refused', `The upload was refused: ${status}`, status));
    };
    request.onloadend = () => clearTimeout(timer);
    watch();
    signal?.addEventListener('abort', () => request.abort());
    request.send(body);
  });
}
