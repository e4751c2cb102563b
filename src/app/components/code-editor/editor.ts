import { css } from '@codemirror/lang-css';
import { html } from '@codemirror/lang-html';
import { javascript } from '@codemirror/lang-javascript';
import { json } from '@codemirror/lang-json';
import { markdown } from '@codemirror/lang-markdown';
import { Compartment } from '@codemirror/state';
import { oneDark } from '@codemirror/theme-one-dark';
import { basicSetup, EditorView } from 'codemirror';

const LANGUAGES = { html, css, script: javascript, json, markdown } as const;
export type Language = keyof typeof LANGUAGES;

export interface CodeEditor {
  look(language: Language, dark: boolean): void;
  /** Takes a text that was changed elsewhere. */
  show(text: string): void;
  close(): void;
}

/** Ionic moves a page after its first render, so the editor is told which document to look for the selection in. */
export function openEditor(parent: HTMLElement, text: string, changed: (text: string) => void): CodeEditor {
  const language = new Compartment();
  const theme = new Compartment();
  const view = new EditorView({
    parent,
    root: document,
    doc: text,
    extensions: [
      basicSetup,
      EditorView.lineWrapping,
      EditorView.contentAttributes.of({ 'aria-label': 'Text' }),
      language.of([]),
      theme.of([]),
      EditorView.updateListener.of((update) => update.docChanged && changed(update.state.doc.toString())),
    ],
  });
  return {
    look: (name, dark) => view.dispatch({ effects: [language.reconfigure(LANGUAGES[name]()), theme.reconfigure(dark ? oneDark : [])] }),
    show: (now) => {
      if (now !== view.state.doc.toString()) view.dispatch({ changes: { from: 0, to: view.state.doc.length, insert: now } });
    },
    close: () => view.destroy(),
  };
}
