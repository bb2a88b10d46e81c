const { TestEnvironment } = require('jest-environment-jsdom');

/** jsdom without its own idea of the network: the client's code gets Node's fetch, streams and structured clones. */
module.exports = class ClientEnvironment extends TestEnvironment {
  async setup() {
    await super.setup();
    for (const name of [
      'fetch',
      'Headers',
      'Request',
      'Response',
      'FormData',
      'Blob',
      'File',
      'ReadableStream',
      'TextEncoder',
      'TextDecoder',
      'structuredClone',
      'setImmediate',
      'clearImmediate',
    ]) {
      this.global[name] = globalThis[name];
    }
  }
};
