/** Which location a new customer was given, and why. */
export function locationNotice(positionKnown: boolean, distances: (number | null)[]): string {
  if (!positionKnown)
    return 'We were not able to access gelocation on your device to find the closest store locations. We have set your inital location to our default store shown above. Please press below to manually change which store location you interact with & reconsider allowing this app access to geolocation on your device in device settings. In some cases store locations cannot be set manually and you will need to allow geolocation to reset your store location.';
  if (distances.filter((distance) => distance !== null && distance < 50).length > 1)
    return 'We used geolocation to initally choose the closest store location for you to interact with. However we have more than 1 store within 50kms of your location. You can manually change the store you interact with by pressing below or at any time on the locations page.';
  return 'We used geolocation to initally choose our closest store location for you to interact with.';
}
