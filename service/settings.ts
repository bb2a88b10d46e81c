import { z } from 'zod';
import type { VersionLimits } from './callables/app';
import type { MapSettings } from './maps';

export type ServiceSettings = {
  /** Anything but a loopback address lets others in; the console, which shows sign-in codes, is then left out. */
  host: string;
  /** 0 takes any free one. */
  port: number;
  /** Begins the addresses that the back end hands out, when others reach it elsewhere than where it listens. */
  publicUrl?: string;
  /** Holds all there is to keep: the database and the files. */
  dataFolder: string;
  /** The built web app. */
  appFolder?: string;
  versionLimits?: VersionLimits;
  maps?: MapSettings;
};

const tileServer = z.url().refine((address) => ['{z}', '{x}', '{y}'].every((part) => address.includes(part)), {
  error: 'Its address has to name {z}, {x} and {y}',
});

const environment = z.object({
  HOST: z.string().default('127.0.0.1'),
  PUBLIC_URL: z
    .url({ protocol: /^https?$/ })
    .transform((address) => address.replace(/\/+$/, ''))
    .optional(),
  PORT: z.coerce.number().int().min(0).max(65535).default(4400),
  DATA_DIR: z.string().default('./data'),
  APP_DIR: z.string().default('dist/web'),
  SAMPLE: z.enum(['on', 'off']).default('on'),
  VERSION_LIMIT_ANDROID: z.string().optional(),
  VERSION_LIMIT_IOS: z.string().optional(),
  MAP_TILES: tileServer.optional(),
  MAP_TILES_HYBRID: tileServer.optional(),
  MAP_CREDITS: z.string().optional(),
  PLACE_SERVICE: z.url().optional(),
});

export function readSettings(variables: NodeJS.ProcessEnv): ServiceSettings & { hasSample: boolean } {
  // A variable that is set to nothing counts as not set.
  const { data, error } = environment.safeParse(
    Object.fromEntries(Object.entries(variables).filter(([, value]) => value !== '')),
  );
  if (!data) throw new Error(`The settings are not valid.\n${z.prettifyError(error)}`);
  return {
    host: data.HOST,
    port: data.PORT,
    publicUrl: data.PUBLIC_URL,
    dataFolder: data.DATA_DIR,
    appFolder: data.APP_DIR,
    versionLimits: { android: data.VERSION_LIMIT_ANDROID, ios: data.VERSION_LIMIT_IOS },
    maps: {
      tileServers: { standard: data.MAP_TILES, hybrid: data.MAP_TILES_HYBRID ?? data.MAP_TILES },
      credits: data.MAP_CREDITS,
      placeService: data.PLACE_SERVICE,
    },
    hasSample: data.SAMPLE === 'on',
  };
}
