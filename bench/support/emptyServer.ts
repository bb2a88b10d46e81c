import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';

/** Answers every request with as little as a call may answer. It is a process of its own, as the back end is. */
const server = createServer((request, response) => {
  request.resume();
  request.on('end', () => response.setHeader('content-type', 'application/json').end('{}'));
});
server.listen(0, '127.0.0.1', () => process.send?.(`http://127.0.0.1:${(server.address() as AddressInfo).port}`));
process.on('disconnect', () => process.exit());
