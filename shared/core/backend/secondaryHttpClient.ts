import { zfetch } from './zfetch';

export type HttpRequest = RequestInit & { url: string; timeoutMs?: number };
type RequestInterceptor = {
  prepare(request: HttpRequest): HttpRequest;
  onFailure(error: unknown): void;
};

/** For other people's services (geocoding); the back end is called through `callApi`. */
class SecondaryHttpClient {
  private readonly interceptors: RequestInterceptor[] = [];

  /** `prepare` may change every request before it leaves. What it throws goes to `onFailure` and on to the caller. */
  addRequestInterceptor(interceptor: RequestInterceptor): void {
    this.interceptors.push(interceptor);
  }

  async request(request: HttpRequest): Promise<Response> {
    const { url, timeoutMs, ...options } = this.interceptors.reduce((prepared, { prepare, onFailure }) => {
      try {
        return prepare(prepared);
      } catch (error) {
        onFailure(error);
        throw error;
      }
    }, request);
    if (timeoutMs === undefined) return zfetch(url, options);
    // A phone's `AbortSignal` has no `timeout` of its own.
    const timeout = new AbortController();
    const timer = setTimeout(() => timeout.abort(), timeoutMs);
    try {
      return await zfetch(url, { ...options, signal: timeout.signal });
    } finally {
      clearTimeout(timer);
    }
  }
}

export const secondaryHttpClient = new SecondaryHttpClient();
