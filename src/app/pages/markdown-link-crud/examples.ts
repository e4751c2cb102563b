/** What a page's script can do. A page is often opened more than once, so nothing here minds running again. */
export const SCRIPT_EXAMPLES: { name: string; script: string }[] = [
  {
    name: 'Console',
    script: `
console.log('testing');
`,
  },
  {
    name: 'Http',
    script: `
function httpGet(url, callback) {
  const request = new XMLHttpRequest();
  request.onreadystatechange = () => {
    if (request.readyState === 4 && request.status === 200) callback(request.responseText);
  };
  request.open('GET', url, true);
  request.send(null);
}
httpGet('https://jsonplaceholder.typicode.com/posts/1', (response) => console.log(response));
`,
  },
  {
    name: 'Firebase List',
    script: `
zuvo.firestore.collection('users').get().then((users) => {
  const spinner = document.querySelector('.customPageIonContent ion-spinner');
  if (spinner) spinner.style.display = 'none';
  const root = document.getElementById('root');
  if (!root) return;
  users.forEach((user) => {
    const { email, firstName } = user.data();
    const card = document.createElement('ion-card');
    card.color = 'light';
    card.innerHTML = '<ion-card-header><ion-card-title>User</ion-card-title></ion-card-header><ion-card-content></ion-card-content>';
    card.lastElementChild.textContent = email + ' : ' + (firstName || 'fnu');
    root.append(card);
  });
}).catch((error) => console.log(error));
`,
  },
  {
    name: 'Group Check',
    script: `
if (zuvo.groups.some((group) => group.id === 'staff')) {
  const spinner = document.querySelector('.customPageIonContent ion-spinner');
  if (spinner) spinner.style.display = 'none';
  const root = document.getElementById('root');
  if (root) {
    const button = document.createElement('ion-button');
    button.expand = 'block';
    button.color = 'light';
    button.innerHTML = '<ion-icon slot="start" name="settings"></ion-icon>Controls';
    button.addEventListener('click', () => document.dispatchEvent(new CustomEvent('routeTo', { detail: '/controls' })));
    root.append(button);
  }
}
`,
  },
  {
    name: 'Slides',
    script: `
// for slides that wait: <swiper-container init="false"><swiper-slide>…</swiper-slide></swiper-container>
customElements.whenDefined('swiper-container').then(() => {
  const slides = document.querySelector('.customPageIonContent swiper-container');
  Object.assign(slides, { initialSlide: 1, speed: 400 });
  slides.initialize();
});
`,
  },
  {
    name: 'Alert',
    script: `
function presentAlert() {
  const alert = document.createElement('ion-alert');
  alert.header = 'Confirm!';
  alert.message = 'Message text';
  alert.addEventListener('ionAlertWillPresent', () => {
    alert.querySelector('.alert-message').innerHTML = 'Message <strong>text</strong>';
  });
  alert.buttons = [
    { text: 'Cancel', role: 'cancel', handler: () => console.log('Cancelled') },
    { text: 'Okay', handler: () => console.log('Confirmed') },
  ];
  document.body.appendChild(alert);
  return alert.present();
}
`,
  },
  {
    name: 'Action Sheet',
    script: `
function presentActionSheet() {
  const sheet = document.createElement('ion-action-sheet');
  sheet.header = 'Albums';
  sheet.buttons = [
    { text: 'Delete', role: 'destructive', icon: 'trash', handler: () => console.log('Delete clicked') },
    { text: 'Share', icon: 'share', handler: () => console.log('Share clicked') },
    { text: 'Play', icon: 'play-circle', handler: () => console.log('Play clicked') },
    { text: 'Favourite', icon: 'heart', handler: () => console.log('Favourite clicked') },
    { text: 'Cancel', icon: 'close', role: 'cancel', handler: () => console.log('Cancel clicked') },
  ];
  document.body.appendChild(sheet);
  return sheet.present();
}
`,
  },
  {
    name: 'Modal',
    script: `
if (!customElements.get('modal-content')) {
  customElements.define('modal-content', class extends HTMLElement {
    connectedCallback() {
      this.innerHTML = '<ion-header><ion-toolbar><ion-title>Modal</ion-title><ion-buttons slot="end">'
        + '<ion-button onclick="dismissModal()">Close</ion-button></ion-buttons></ion-toolbar></ion-header>'
        + '<ion-content class="ion-padding">Modal content</ion-content>';
    }
  });
}
function presentModal() {
  const modal = document.createElement('ion-modal');
  modal.component = 'modal-content';
  document.body.appendChild(modal);
  return modal.present();
}
function dismissModal() {
  return document.querySelector('ion-modal:last-of-type').dismiss();
}
`,
  },
];
