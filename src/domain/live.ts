/** How many seem to watch: the platform adds some, and multiplies them where a room is to look fuller. */
export const popularity = (of: { virtual_playback: number; now_playback: number; beishu: number }) =>
  (of.virtual_playback + of.now_playback) * (of.beishu > 0 ? of.beishu : 1)
