/** The pictures of the chat's emoji codes, in the order of src/common/emoji.ts. */
export const emojiNames =
  'slightly-smiling-face grinning-face-with-smiling-eyes face-with-tears-of-joy smiling-face-with-hearts smiling-face-with-smiling-eyes face-blowing-a-kiss winking-face-with-tongue smirking-face thinking-face face-with-raised-eyebrow face-with-open-mouth crying-face loudly-crying-face pouting-face expressionless-face sleeping-face face-with-spiral-eyes face-with-thermometer face-with-medical-mask person-facepalming clapping-hands thumbs-up thumbs-down handshake folded-hands flexed-biceps ok-hand victory-hand hugging-face rose red-heart broken-heart wrapped-gift birthday-cake party-popper red-envelope sun crescent-moon star hot-beverage clinking-beer-mugs four-leaf-clover fire red-paper-lantern candle japanese-congratulations-button cat-face dog-face'.split(
    ' ',
  )
