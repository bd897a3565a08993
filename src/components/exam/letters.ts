/** Before the options of a question; without the one that is taken for a figure. */
export const LETTERS = 'ABCDEFGHJKLMN'
