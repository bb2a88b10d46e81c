/**
 * Builds a short melody sample by sample and puts a WAV header of 44 bytes before it. The sound is
 * mono with 16 bits a sample; five notes of 8000 samples make 2.5 seconds and 80,000 bytes.
 */
const sampleRate = 16_000;
const notes = [392, 523.25, 659.25, 587.33, 523.25];
const noteSeconds = 0.5;

/** A few notes as a WAV file, for want of a voice. */
export function makeTune(): Buffer {
  const noteLength = sampleRate * noteSeconds;
  const sound = Buffer.alloc(notes.length * noteLength * 2);
  for (const [note, frequency] of notes.entries()) {
    for (let at = 0; at < noteLength; at++) {
      // Rises over the first 200 samples, so that a note does not start with a click, then decays
      // to about 2 percent.
      const fading = Math.min(1, at / 200) * Math.exp((-4 * at) / noteLength);
      const wave = Math.sin((2 * Math.PI * frequency * at) / sampleRate);
      sound.writeInt16LE(Math.round(wave * fading * 12_000), (note * noteLength + at) * 2);
    }
  }
  const header = Buffer.alloc(44);
  header.write('RIFF');
  // The RIFF size leaves out the first 8 bytes of the file.
  header.writeUInt32LE(36 + sound.length, 4);
  header.write('WAVEfmt ', 8);
  header.writeUInt32LE(16, 16);
  header.writeUInt16LE(1, 20);
  header.writeUInt16LE(1, 22);
  header.writeUInt32LE(sampleRate, 24);
  header.writeUInt32LE(sampleRate * 2, 28);
  header.writeUInt16LE(2, 32);
  header.writeUInt16LE(16, 34);
  header.write('data', 36);
  header.writeUInt32LE(sound.length, 40);
  return Buffer.concat([header, sound]);
}
