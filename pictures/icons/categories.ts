/*
 * Builds the service icons under /seed/services by expanding a short table of colours and icon
 * names into one picture per name. The same tile function is exported, so other modules can draw
 * matching icons.
 */
import { drawing, icon, tone, type Picture } from '../shapes'

/**
 * Centres an 88 unit icon on a 144 unit tile: (144 - 88) / 2 = 28 on both axes. The ground is
 * derived from the icon's own colour.
 */
export const pastelIcon = (name: string, colour: string): Picture =>
  drawing(
    144,
    144,
    `<rect width="144" height="144" rx="44" fill="${tone(colour, 0.84)}"/>${icon(name, 88, colour, 28, 28)}`,
  )

/**
 * Separate names with exactly one space, since a double space would yield an empty name. If a name
 * stands under two colours, the later one wins.
 */
const tones: Record<string, string> = {
  '#4f8df5': 'broom snowflake ice potable-water window droplet cyclone shower delivery-truck laptop satellite-antenna',
  '#35b38a': 'soap bubbles house-with-garden recycling-symbol hospital bathtub toilet umbrella card-file-box',
  '#f2913f': 'bucket couch-and-lamp cooking fire pot-of-food key locked-with-key carpentry-saw chair package cat',
  '#ec6f8e': 'baby baby-bottle alarm-clock microbe t-shirt thermometer paintbrush motor-scooter',
  '#8573e6':
    'older-person television electric-plug light-bulb magnifying-glass-tilted-left door brick mobile-phone video-camera printer',
}

export default {
  ...Object.fromEntries(
    Object.entries(tones).flatMap(([colour, names]) =>
      names.split(' ').map((name) => [`/seed/services/${name}.png`, pastelIcon(name, colour)]),
    ),
  ),
  '/seed/services/all.png': pastelIcon('mingcute:classify-2-fill', '#4f8df5'),
} satisfies Record<string, Picture>
