import { randomUUID } from 'node:crypto';
import { mkdirSync, readdirSync, rmSync } from 'node:fs';
import { rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { open } from 'lmdb';
import type { Details } from './details';
import { DAY } from '../../src/rules/duration';

/** Times are milliseconds. */
export interface StoredFile {
  path: string;
  /** The name of the bytes on disk. Nothing that a client sends ever becomes part of a file name there. */
  id: string;
  size: number;
  created: number;
  updated: number;
  changes: number;
  /** Each of them opens the file, the newest stands first. */
  tokens: string[];
  details: Details;
}

/** A file that arrives in parts. */
export interface Upload {
  id: string;
  path: string;
  size: number;
  started: number;
  details: Details;
  /** Kept after the end: when the answer to the last part was lost, that part comes again. */
  file: StoredFile | null;
}

/** The files of one bucket: an index, and the bytes beside it. */
export class FileStore {
  private readonly disk;
  private readonly files;
  private readonly uploads;
  private readonly bytes: string;
  private readonly sweeper: NodeJS.Timeout;
  private swept = Promise.resolve();

  constructor(folder: string) {
    this.bytes = join(folder, 'bytes');
    mkdirSync(this.bytes, { recursive: true, mode: 0o700 });
    this.disk = open({ path: join(folder, 'index') });
    this.files = this.disk.openDB<StoredFile, string>({ name: 'files' });
    this.uploads = this.disk.openDB<Upload, string>({ name: 'uploads' });
    this.removeStrays();
    this.sweep();
    this.sweeper = setInterval(() => this.sweep(), DAY / 24).unref();
  }

  place(id: string): string {
    return join(this.bytes, id);
  }

  find(path: string): StoredFile | null {
    return this.files.get(path) ?? null;
  }

  /**
   * Puts written bytes under a path and ends their upload with it.
   * Addresses that were copied into records go on working: they show the new content.
   */
  async keep(path: string, id: string, size: number, details: Details, upload?: Upload): Promise<StoredFile> {
    const now = Date.now();
    const [before, file] = await this.files.transaction(() => {
      const before = this.find(path);
      const file = { path, id, size, created: now, updated: now, changes: 1, tokens: [randomUUID(), ...(before?.tokens ?? [])], details };
      void this.files.put(path, file);
      if (upload) void this.uploads.put(id, { ...upload, file });
      return [before, file] as const;
    });
    if (before) await this.discard(before.id);
    return file;
  }

  async describe(path: string, change: (details: Details) => Details): Promise<StoredFile | null> {
    return this.files.transaction(() => {
      const before = this.find(path);
      const file = before && { ...before, updated: Date.now(), changes: before.changes + 1, details: change(before.details) };
      if (file) void this.files.put(path, file);
      return file;
    });
  }

  async remove(path: string): Promise<void> {
    const file = this.find(path);
    if (!file) return;
    await this.files.remove(path);
    await this.discard(file.id);
  }

  async put(path: string, bytes: Uint8Array, details: Details): Promise<StoredFile> {
    const id = randomUUID();
    await writeFile(this.place(id), bytes);
    return this.keep(path, id, bytes.length, details);
  }

  discard(id: string): Promise<void> {
    return rm(this.place(id), { force: true });
  }

  /** Names below a prefix in order. What lies behind the next delimiter is named once, as a folder. */
  list(prefix: string, delimiter: string, limit: number, after: string): { items: string[]; prefixes: string[]; next?: string } {
    const items: string[] = [];
    const prefixes: string[] = [];
    let last = after;
    for (const path of this.files.getKeys({ start: after || prefix })) {
      if (!path.startsWith(prefix)) break;
      const end = delimiter ? path.indexOf(delimiter, prefix.length) : -1;
      const name = end < 0 ? path : path.slice(0, end + delimiter.length);
      if (name === last) continue;
      if (items.length + prefixes.length === limit) return { items, prefixes, next: last };
      (end < 0 ? items : prefixes).push(name);
      last = name;
    }
    return { items, prefixes };
  }

  upload(id: string): Upload | null {
    return this.uploads.get(id) ?? null;
  }

  async saveUpload(upload: Upload): Promise<void> {
    await this.uploads.put(upload.id, upload);
  }

  async close(): Promise<void> {
    clearInterval(this.sweeper);
    await this.swept;
    await this.disk.close();
  }

  private sweep(): void {
    this.swept = this.removeOldUploads().catch((error) => console.error('Old uploads could not be removed:', error));
  }

  /** A browser that gives up an upload says nothing. */
  private async removeOldUploads(): Promise<void> {
    for (const { value } of [...this.uploads.getRange()].filter(({ value }) => value.started < Date.now() - DAY)) {
      await this.uploads.remove(value.id);
      if (!value.file) await this.discard(value.id);
    }
  }

  /** Bytes that no record names: the backend ended between writing them and naming them. */
  private removeStrays(): void {
    const known = new Set([...this.files.getRange().map(({ value }) => value.id), ...this.uploads.getKeys()]);
    for (const id of readdirSync(this.bytes)) if (!known.has(id)) rmSync(this.place(id), { force: true });
  }
}
