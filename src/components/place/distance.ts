/** 999m, 1.50km */
export const distanceText = (metres: number) => (metres > 1000 ? `${(metres / 1000).toFixed(2)}km` : `${metres}m`)
