import { circle, dot } from './shapes'

/* The icons of the navigation and the home page, loaded at the start. All others load when one of them is first used. */
export const icons = {
  back: 'M15 5l-7 7 7 7',
  home: 'M4 11.2 12 4.5l8 6.7V19a1.5 1.5 0 0 1-1.5 1.5h-13A1.5 1.5 0 0 1 4 19zM9.8 20.5v-5.2h4.4v5.2',
  close: 'M6 6l12 12M18 6 6 18',
  search: `${circle(11, 11, 6.5)}M20 20l-4.3-4.3`,
  'arrow-right': 'M9 5.5l6.5 6.5L9 18.5',
  'arrow-down': 'M5.5 9l6.5 6.5L18.5 9',
  'arrow-up': 'M5.5 15 12 8.5l6.5 6.5',
  'arrow-left': 'M15 5.5 8.5 12l6.5 6.5',
  check: 'M5 12.5l4.5 4.5L19 7.5',
  plus: 'M12 5v14M5 12h14',
  minus: 'M5 12h14',
  more: dot(6, 12) + dot(12, 12) + dot(18, 12),
  location: `M12 21s7-6.2 7-11.2a7 7 0 0 0-14 0C5 14.8 12 21 12 21z${circle(12, 9.8, 2.5)}`,
  share: 'M13.5 5l6.5 6-6.5 6v-3.6c-4.6 0-7.5 1.4-9.5 5 .3-5.5 3.2-9.3 9.5-9.7z',
  cart: `M3 4.5h2.2l2.3 10.6a1.5 1.5 0 0 0 1.5 1.2h8.1a1.5 1.5 0 0 0 1.5-1.2L20.2 8H6${circle(9.7, 19.7, 0.9)}${circle(16.6, 19.7, 0.9)}`,
  heart: 'M12 19.8S4 15.2 4 9.5a4.3 4.3 0 0 1 8-2.3 4.3 4.3 0 0 1 8 2.3c0 5.7-8 10.3-8 10.3z',
  bag: 'M5.2 8.5h13.6l1 10.4a1.5 1.5 0 0 1-1.5 1.6H5.7a1.5 1.5 0 0 1-1.5-1.6zM8.8 11V7.2a3.2 3.2 0 0 1 6.4 0V11',
  crown: 'M4.5 18.5 3.6 8l4.9 3.4L12 5l3.5 6.4L20.4 8l-.9 10.5zM8.5 15.5h7',
  hospital:
    'M5 20.5V6.3a1.8 1.8 0 0 1 1.8-1.8h10.4A1.8 1.8 0 0 1 19 6.3v14.2M3.5 20.5h17M12 7.5v5M9.5 10h5M9.8 20.5v-4.3h4.4v4.3',
  stethoscope: `M6.2 4H4.7v5a4.2 4.2 0 0 0 8.4 0V4h-1.5M8.9 13.2v2.5a4.6 4.6 0 0 0 9.2 0v-2.4${circle(18.1, 11.3, 2)}`,
  medal: `${circle(12, 9.3, 5.6)}M8.6 13.8 7.3 20.5l4.7-2.4 4.7 2.4-1.3-6.7M10 9.3l1.5 1.5 2.7-2.8`,
}
