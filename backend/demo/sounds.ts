/**
 * Computes a struck bell sample by sample and returns it as a complete WAV file, a 44-byte header
 * followed by 8-bit mono samples.
 */
const RATE = 16_000;

/** A struck bell: a tone with its overtones, each fading in its own time. */
export function bell(pitch: number, seconds: number): Buffer {
  const samples = Buffer.alloc(RATE * seconds);
  for (let at = 0; at < samples.length; at++) {
    const time = at / RATE;
    const tone = [1, 2.76, 5.4].reduce(
      (sum, overtone, order) => sum + (Math.sin(2 * Math.PI * pitch * overtone * time) * Math.exp(-time * (3 + order * 4))) / (order + 1),
      0,
    );
    // Unsigned samples have their silence at 128. The weights 1, 1/2 and 1/3 sum to about 1.83, so
    // the swing stays within 110 and fits a byte.
    samples[at] = 128 + Math.round(tone * 60);
  }
  const head = Buffer.alloc(44);
  head.write('RIFF');
  // The RIFF size leaves out its own first 8 bytes: 44 - 8 = 36.
  head.writeUInt32LE(36 + samples.length, 4);
  head.write('WAVEfmt ', 8);
  head.writeUInt32LE(16, 16);
  head.writeUInt16LE(1, 20); // plain samples
  head.writeUInt16LE(1, 22); // one channel
  head.writeUInt32LE(RATE, 24);
  head.writeUInt32LE(RATE, 28);
  head.writeUInt16LE(1, 32);
  head.writeUInt16LE(8, 34);
  head.write('data', 36);
  head.writeUInt32LE(samples.length, 40);
  return Buffer.concat([head, samples]);
}
