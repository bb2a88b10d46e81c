import { execFile } from 'node:child_process';
import { constants, setPriority } from 'node:os';
import { promisify } from 'node:util';

const run = promisify(execFile);

/** Playlists and scripts are films to these programs too, and would lead them to any file and address. */
const input = ['-protocol_whitelist', 'file', '-format_whitelist', 'mov,mp4,m4a,3gp,3g2,mj2,matroska,webm,avi,mpegts'];
const quiet = ['-nostdin', '-v', 'error'];

const probeMs = 30_000;
const convertMs = 30 * 60_000;

type Probe = {
  format?: { format_name?: string };
  streams?: readonly { codec_type?: string; codec_name?: string }[];
};

/** Whether the programs are on this machine. */
export const canConvertFilms = async (): Promise<boolean> =>
  Promise.all([run('ffmpeg', ['-version']), run('ffprobe', ['-version'])]).then(
    () => true,
    () => false,
  );

/** Phones and browsers all know this kind of picture and sound. */
export async function playsEverywhere(path: string): Promise<boolean> {
  const report = ['-show_entries', 'format=format_name:stream=codec_type,codec_name', '-of', 'json'];
  const { stdout } = await run('ffprobe', ['-v', 'error', ...input, ...report, path], { timeout: probeMs });
  const { format, streams = [] } = JSON.parse(stdout) as Probe;
  const codecs = streams.flatMap(({ codec_type, codec_name }) =>
    codec_type === 'video' || codec_type === 'audio' ? codec_name : [],
  );
  if (codecs.length === 0) throw new Error('There is neither picture nor sound');
  return (
    /\bmp4\b/.test(format?.format_name ?? '') && codecs.every((codec) => /^(h264|aac|opus|mp3)$/.test(codec ?? ''))
  );
}

/** Writes the film anew, as large as a phone's screen, to begin before all of it has come. */
export async function convertFilm(path: string, target: string, signal: AbortSignal): Promise<void> {
  const picture = ['-c:v', 'libx264', '-preset', 'veryfast', '-crf', '25', '-pix_fmt', 'yuv420p'];
  const size = ['-vf', "scale='trunc(min(1280,iw)/2)*2':-2"];
  const sound = ['-c:a', 'aac', '-b:a', '128k'];
  const output = ['-movflags', '+faststart', '-f', 'mp4', target];
  const work = run(
    'ffmpeg',
    [...quiet, '-y', ...input, '-i', path, '-threads', '2', ...picture, ...size, ...sound, ...output],
    {
      timeout: convertMs,
      killSignal: 'SIGKILL',
      signal,
    },
  );
  // People who wait for an answer come first.
  if (work.child.pid) setPriority(work.child.pid, constants.priority.PRIORITY_LOW);
  await work;
}
