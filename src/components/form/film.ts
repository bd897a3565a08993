/** A video as forms send it: where it lies, its id at the video service, its cover. */
export const NO_FILM = { video: '', video_id: '', video_piclink: '' }
