// Writes src/assets/audio, the sounds of the timers: three instruments play six tunes each. Run it after a change here.
import { mkdirSync, writeFileSync } from 'node:fs';

const RATE = 16_000;
const LOUDEST = 0.7;

/** Overtones as [times the pitch, loudness, how fast it fades], and how softly a tone begins, in seconds. */
// prettier-ignore
const INSTRUMENTS = {
  Glass: { octave: 2, attack: 0.002, overtones: [[1, 1, 7], [2.76, 0.45, 11], [5.4, 0.2, 18]] },
  Space: { octave: 1, attack: 0.03, overtones: [[1, 1, 6], [1.006, 0.9, 6], [2, 0.35, 8], [3.01, 0.12, 10]] },
  Wood: { octave: 1, attack: 0.001, overtones: [[1, 1, 13], [3.93, 0.4, 28], [9.2, 0.12, 60]] },
};

/** Notes in half tones above A, each with its beginning in seconds. */
// prettier-ignore
const TUNES = {
  Done: [[0, 0], [4, 0.11], [7, 0.22], [12, 0.33]],
  Error: [[-2, 0], [-5, 0.16]],
  Musical: [[3, 0], [7, 0.14], [10, 0.28], [7, 0.42], [15, 0.56]],
  Note: [[3, 0]],
  Notification: [[7, 0], [12, 0.13]],
  'Up&Down': [[0, 0], [7, 0.12], [0, 0.24]],
};

function play({ octave, attack, overtones }, tune) {
  const slowest = Math.min(...overtones.map(([, , fade]) => fade));
  const length = tune.at(-1)[1] + 5 / slowest;
  const samples = new Float64Array(Math.ceil(length * RATE));
  for (const [halfTones, start] of tune) {
    const pitch = 220 * 2 ** (octave + halfTones / 12);
    for (let at = Math.round(start * RATE); at < samples.length; at++) {
      const time = at / RATE - start;
      for (const [times, loudness, fade] of overtones)
        if (pitch * times < RATE / 2)
          samples[at] += Math.min(time / attack, 1) * loudness * Math.exp(-fade * time) * Math.sin(2 * Math.PI * pitch * times * time);
    }
  }
  const loudest = samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0);
  const ending = RATE / 50; // without a last fade it would end with a click
  return samples.map((sample, at) => ((sample * LOUDEST) / loudest) * Math.min((samples.length - at) / ending, 1));
}

function wave(samples) {
  const file = Buffer.alloc(44 + samples.length * 2);
  file.write('RIFF');
  file.writeUInt32LE(file.length - 8, 4);
  file.write('WAVEfmt ', 8);
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20); // plain samples
  file.writeUInt16LE(1, 22); // one channel
  file.writeUInt32LE(RATE, 24);
  file.writeUInt32LE(RATE * 2, 28);
  file.writeUInt16LE(2, 32);
  file.writeUInt16LE(16, 34);
  file.write('data', 36);
  file.writeUInt32LE(samples.length * 2, 40);
  samples.forEach((sample, at) => file.writeInt16LE(Math.round(sample * 32_767), 44 + at * 2));
  return file;
}

const folder = new URL('../src/assets/audio/', import.meta.url);
mkdirSync(folder, { recursive: true });
for (const [name, instrument] of Object.entries(INSTRUMENTS))
  for (const [kind, tune] of Object.entries(TUNES)) writeFileSync(new URL(`${name}_${kind}.wav`, folder), wave(play(instrument, tune)));
