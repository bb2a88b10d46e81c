/*
 * Relays TCP connections to a destination that can be changed while it runs. Each accepted
 * connection gets an outgoing one, both are kept in one set, and the end of either destroys its
 * partner. Cutting empties that set through the close events, while new connections follow the
 * current destination and state.
 */
import { once } from 'node:events';
import { type AddressInfo, connect, createServer, type Socket } from 'node:net';

/** A network between a client and the service, which fails on command. */
export async function startNetwork(url: string) {
  let destination = new URL(url);
  const sockets = new Set<Socket>();
  let isDown = false;
  const server = createServer((near) => {
    if (isDown) {
      near.destroy();
      return;
    }
    const far = connect(Number(destination.port), destination.hostname);
    for (const [socket, other] of [
      [near, far],
      [far, near],
    ] as const) {
      sockets.add(socket);
      socket.on('close', () => {
        sockets.delete(socket);
        other.destroy();
      });
      // Without a listener, a socket's error event would be thrown and end the process.
      socket.on('error', () => socket.destroy());
      socket.pipe(other);
    }
  });
  server.listen(0, '127.0.0.1');
  await once(server, 'listening');
  const cut = () => {
    for (const socket of sockets) socket.destroy();
  };
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    /** Every open connection breaks; new ones work. */
    cut,
    leadTo(other: string) {
      destination = new URL(other);
      cut();
    },
    goDown() {
      isDown = true;
      cut();
    },
    comeBack() {
      isDown = false;
    },
    close() {
      cut();
      server.close();
    },
  };
}
