/**
 * Maps in mainland China, and all coordinates that the app stores, stand on a grid of their own that lies some hundred
 * metres beside the one that a phone's satellite receiver answers in.
 */
export function toMapGrid<P extends { latitude: number; longitude: number }>(point: P): P {
  const { latitude, longitude } = point
  if (longitude < 72 || longitude > 137.9 || latitude < 0.8 || latitude > 55.9) return point
  const x = longitude - 105
  const y = latitude - 35
  const wave = (at: number, ...parts: [length: number, height: number][]) =>
    parts.reduce((sum, [length, height]) => sum + (height * 2 * Math.sin((at * Math.PI) / length)) / 3, 0)
  const both = wave(x, [1 / 6, 20], [1 / 2, 20])
  const north =
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * Math.sqrt(Math.abs(x)) +
    both +
    wave(y, [1, 20], [3, 40], [12, 160], [30, 320])
  const east =
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * Math.sqrt(Math.abs(x)) +
    both +
    wave(x, [1, 20], [3, 40], [12, 150], [30, 300])
  // from metres to degrees on the earth's ellipsoid
  const radius = 6378245
  const flat = 0.006693421622965943
  const angle = (latitude * Math.PI) / 180
  const bend = 1 - flat * Math.sin(angle) ** 2
  return {
    ...point,
    latitude: latitude + (north * 180 * bend ** 1.5) / (radius * (1 - flat) * Math.PI),
    longitude: longitude + (east * 180 * Math.sqrt(bend)) / (radius * Math.cos(angle) * Math.PI),
  }
}
