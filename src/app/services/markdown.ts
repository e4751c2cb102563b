import { Marked } from 'marked';

/** Custom elements that stand in a line of text. All others hold blocks, which a paragraph around them would push out. */
const INLINE = ['icon', 'text', 'badge', 'chip', 'spinner', 'button'];
const BLOCK = new RegExp(`^ *</?(?!ion-(${INLINE.join('|')})\\b)[a-z]+-`);

const marked = new Marked({
  renderer: {
    paragraph({ raw, tokens }) {
      return BLOCK.test(raw) && `${this.parser.parseInline(tokens)}\n`;
    },
  },
  extensions: [
    {
      // Markup is indented by its author. Markdown would take that for code after an empty line; code stands between fences here.
      name: 'indent',
      level: 'block',
      tokenizer: (text) => {
        const [raw] = /^( {4}|\t)[ \t]*(?=\S)/.exec(text) ?? [];
        return raw ? { type: 'space', raw } : undefined;
      },
    },
  ],
});

/** Markdown with markup inside, which passes through unchanged. Style rules are put aside: in them, empty lines and stars are no Markdown. */
export function toMarkup(text: string): string {
  const rules: string[] = [];
  const withoutRules = text.replace(
    /(<style\b[^>]*>)([^]*?)(?=<\/style>)/gi,
    (_, tag: string, rule: string) => `${tag}\uE000${rules.push(rule) - 1}\uE000`,
  );
  return marked.parse(withoutRules, { async: false }).replace(/\uE000(\d+)\uE000/g, (_, place: string) => rules[Number(place)]);
}
