import type { HelpTopic, Lesson } from '../../src/records/maker-app';

/** By their ids. */
type Texts = Record<string, [title: string, markdown: string]>;

/** What to read first; the help button of the controls opens these. */
const FUNDAMENTALS = {
  'first-steps': [
    'Your first half hour',
    `1. Open **Controls, Locations** and enter where you are and when you are open.
2. Under **Store** add a first product with its price.
3. Under **Bookings** add a first class or calendar.
4. Look at your app as a customer would: open it in a private window and buy something.

You can change everything later. Nothing is final, and customers see a change at once.`,
  ],
  roles: [
    'Who may do what',
    `**Staff** work with orders, bookings and customers, and edit what the app shows. **Managers** also read the reports. Only **directors** name other directors. **Developers** see the options that need some knowledge of code.

A role is a user group. Open a customer under **Controls, Users** and add him to the group: the role counts from the next moment on.`,
  ],
  help: [
    'Where to find help',
    `The question mark at the top of a screen opens the lessons about that screen. The search at the top of this list finds a lesson by its words, its folder or its topic.

Tick a lesson at its top right when you know it. If no lesson answers your question, write to us: the speech bubbles above this list open a chat that your whole team shares.`,
  ],
} satisfies Texts;

const SHOP = {
  products: [
    'Sell a product',
    `A product needs a **title** and a **price**; a picture sells it. Choose a **Product Collection** so that customers find it, or type the name of a new one.

Under **Options** you offer sizes, colours or extras, each with its own price on top. The switch **Unavailable** takes a product off sale at one location without deleting it.`,
  ],
  store: [
    'Work off the orders',
    `**Controls, Store, Orders** shows every open order, newest first. Swipe an order to the left, or point at it with the mouse, to move it to its next status; customers are told where the status has **Notify** switched on. After the last status it goes into the archive.

Swipe to the right to take a payment, give money back or print.`,
  ],
  checkout: [
    'Set up the checkout',
    `**Order Restrict** decides who may pay in the app, and who may send an order and pay at your counter. **Surchages** adds a fee or asks for a minimum.

**Order Status'** holds the steps of your work, such as "received" and "ready", in their order. Enter your business number under **Invoice** before you sell: every receipt shows it.`,
  ],
  shipping: [
    'Send orders home',
    `Add one shipping method for each way to deliver, pick-up included. A method can be free above an amount (**Price Hurdle**), or be offered only in some countries or to some groups.

**Address Config** says what customers fill in. Switch on **Require Shipping Selection** so that nobody forgets to choose.`,
  ],
  discount: [
    'Give a discount',
    `A code takes off a fixed amount or a percentage. Give it an **Expiry Date** and a limit: codes travel fast.

**Auto Apply** gives the discount without anybody typing the code. **Only Groups** keeps it for members, **First Purchase** for new customers.`,
  ],
  subscribables: [
    'Offer memberships',
    `A subscribable is paid again and again: each week, month or year. Connect your card provider first, under **Controls, Custom, Integrations**.

Whoever subscribes belongs to a user group of the same name. Use that group to show members what others do not see. The price of running subscriptions never changes: add a new plan instead.`,
  ],
  rewards: [
    'Thank your regulars',
    `Customers collect stamps when they buy, book or subscribe, and pay with them later. Create the programme first; then say at each product or class how many stamps it earns, and how many it costs.

Print the QR code of the programme and put it on your counter if you want to give stamps by hand.`,
  ],
} satisfies Texts;

const BOOKINGS = {
  bookables: [
    'Offer classes and appointments',
    `Choose the type first, it stays: a **calendar** for appointments, an **event** for a single date with tickets, a **class** for what takes place every week.

A class needs rules: days, time, length, price and places. The app makes the dates from them, six weeks ahead. A calendar needs items, such as "Haircut, 30 minutes", and your **Unavailabilities**: lunch, holidays, days off.`,
  ],
  bookings: [
    'Work with bookings',
    `**Controls, Bookings, Bookings** lists who comes, the next one first. Confirm a request, move it to another time, take the payment or cancel it. The customer gets a message each time.

Under **Reminders** in the editor of a bookable you say how long before a booking the app reminds people. Fewer will forget.`,
  ],
  hours: [
    'Say when you are open',
    `Each location has its own week. A day can have a break; equal times mean closed.

The app shows customers whether you are open now, by the clock of the location. The time zone stands in the editor of the location.`,
  ],
  locations: [
    'Add a location',
    `Enter the address, then the time zone, the currency and the tax. Customers choose their location themselves, or the app takes the nearest.

Most records can be limited to some locations: look for **Required Location** in their editor. Without a choice they show everywhere.`,
  ],
} satisfies Texts;

const CUSTOMERS = {
  users: [
    'Find a customer',
    `Search by first or last name under **Controls, Users**. A customer's page holds all that you know: orders, bookings, notes, groups and stamps. You can book and order for him from there.

**Import Users** takes a table from your old system. Nobody gets an e-mail until you send one.`,
  ],
  user: [
    'What customers see of themselves',
    `**Controls, Navigation, Profile** decides which links and settings stand on the profile page of your customers.

The **User Auditor** shows many customers in one table, to complete names and numbers. Save at the top when you are done: only changed rows are written.`,
  ],
  usergroups: [
    'Sort customers into groups',
    `A group is whatever you need: members, beginners, people who like tea. Customers can join by a purchase, a booking or a subscription, or you add them.

Every editor has an audience: **Required Groups** must be met to see a record, **Restricted Groups** hide it. Groups decide what screens show, so keep real secrets out of the app.`,
  ],
  crm: [
    'Never forget to call back',
    `Add a task on a customer's page, with a day. **Controls, Users, Tasks** shows what is due for the whole team.

Write down what was said as a note. The next colleague who opens the customer reads it before he calls.`,
  ],
  feedback: [
    'Learn from feedback',
    `Customers send a few words from the app. Swipe an entry to mark it as reviewed, and once more to put it away.

Answer people who took the time: a tap on the entry shows who wrote it.`,
  ],
  support: [
    'Chat with customers',
    `**Controls, Users, Messages** shows whose question waits. Everybody in the team sees the same thread, so nobody asks twice.

You can send pictures. Press **Done** when the question is answered; the thread stays, and comes back with the next message.`,
  ],
  notifications: [
    'Write to many at once',
    `Choose push, e-mail or text message, then the audience: a location, a group, the subscribers of something, people who have read an article.

Send it now or plan it. E-mails and text messages need a provider, see **Integrations**. Write less often than you would like to: people switch off what disturbs them.`,
  ],
} satisfies Texts;

const CONTENTS = {
  content: [
    'Publish an article or a film',
    `Content is built of blocks: texts, a film, a sound. File it under a container so that readers find it, and end it with a **Call To Action**: book, buy, go on reading.

The app notes who has read how much. **Reports, Users, Content Engagement** shows it.`,
  ],
  forms: [
    'Ask with a form',
    `Add one item for each question; the order is that of the form. Press the preview before you publish it.

Answers arrive under **Controls, Forms, Submissions**. Give them a status, as you do with orders. A form can also earn stamps, or lead to a page of your choice.`,
  ],
  notes: [
    'Keep diaries and records',
    `A note collection is a kind of diary: training, measurements, treatment. Decide whether customers write it or only your team, and which fields a note has.

Its link goes into a menu, or into a form or article where people need it.`,
  ],
  sequences: [
    'Guide with a timer',
    `A sequence is a row of intervals: forty seconds of work, twenty of rest. Each can have a picture, a sound and a text. Duplicate an interval instead of writing it twice.

Customers start it by themselves. What they complete is kept and can earn stamps.`,
  ],
  media: [
    'Share files with some people',
    `The media library keeps each picture, film or file once; every editor takes it from there.

A distributor, which developers add from the library, hands files to one person or to one group, for example the photos of an event. Add a comment where a file needs a word.`,
  ],
} satisfies Texts;

const LOOK = {
  theme: [
    'Make it look like you',
    `Begin with your logo and one colour, then look at your app on a phone. Bars and buttons follow the colour; change single ones only when something is hard to read.

Pictures come from the **Media Library**. Large photos make an app slow: 1500 pixels are enough for any screen.`,
  ],
  navigation: [
    'Arrange the menus',
    `The left menu holds what you offer, the right one what belongs to the customer. Drag entries into the order in which people need them; three to six are easy to read.

**Home** says where people begin. Members, visitors and your team can each have a page of their own.`,
  ],
  pages: [
    'Build a page of your own',
    `Write the text in the editor and look at the preview for phone and tablet. Copy the address of the page and put it into a menu or a button.

Scripts are for developers: they run on the device of everybody who opens the page.`,
  ],
  features: [
    'Switch areas on and off',
    `Tell the app what your business uses: store, bookings, content, rewards. Switch on one area at a time and fill it before you go on.

Nothing is deleted when you switch an area off.`,
  ],
  integrations: [
    'Connect other services',
    `Card payments, e-mails and text messages each need an account with a provider. Paste its keys here once: the app keeps them, and shows them to nobody again.

**Applink** gives your app a short address for posters. **Embedding** has badges for your website.`,
  ],
  webhooks: [
    'Tell other programs what happens',
    `A webhook sends each new order, booking or customer to an address on the web, such as that of your accounting. Try it with a test order first.

An address that receives data needs a password. Without one it accepts nothing.`,
  ],
} satisfies Texts;

/** No help button leads nowhere: there is a lesson for each. */
const TOPICS: Record<HelpTopic, unknown> = { ...SHOP, ...BOOKINGS, ...CUSTOMERS, ...CONTENTS, ...LOOK };
const FOLDERS: Record<string, Texts> = {
  fundamentals: FUNDAMENTALS,
  shop: SHOP,
  bookings: BOOKINGS,
  customers: CUSTOMERS,
  contents: CONTENTS,
  look: LOOK,
};

export const LESSON_TEXTS: (Lesson & { id: string })[] = Object.entries(FOLDERS)
  .flatMap(([folder, texts]) => Object.entries(texts).map(([id, [title, markdown]]) => ({ id, title, markdown, folder })))
  .map((lesson, index) => ({ ...lesson, index, tags: lesson.id in TOPICS ? [lesson.id] : [] }));
