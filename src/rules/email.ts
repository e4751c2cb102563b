const NAME = String.raw`[^<>()[\]\\.,;:\s@"]+(?:\.[^<>()[\]\\.,;:\s@"]+)*`;
const HOST = String.raw`(?:[a-zA-Z\d-]+\.)+[a-zA-Z]{2,}`;
const ADDRESS = new RegExp(String.raw`^(?:${NAME}|"[^]+")@(?:\[\d{1,3}(?:\.\d{1,3}){3}\]|${HOST})$`);

/** Whether a text is formed like an e-mail address. */
export const isEmail = (text: string): boolean => ADDRESS.test(text);
