const CITIES_BY_STATE: Record<string, string[]> = {
  'Andhra Pradesh': ['Guntur', 'Vijayawada', 'Visakhapatnam'],
  Assam: ['Guwahati'],
  Bihar: ['Gaya', 'Patna'],
  Chandigarh: ['Chandigarh'],
  Chhattisgarh: ['Raipur'],
  Delhi: ['New Delhi'],
  Goa: ['Panaji'],
  Gujarat: ['Ahmedabad', 'Rajkot', 'Surat', 'Vadodara'],
  Haryana: ['Faridabad', 'Gurugram'],
  'Himachal Pradesh': ['Shimla'],
  Jharkhand: ['Jamshedpur', 'Ranchi'],
  Karnataka: ['Bengaluru', 'Hubballi', 'Mangaluru', 'Mysuru'],
  Kerala: ['Kochi', 'Kozhikode', 'Punalur', 'Thiruvananthapuram', 'Thrissur'],
  'Madhya Pradesh': ['Bhopal', 'Indore'],
  Maharashtra: ['Kolhapur', 'Mumbai', 'Nagpur', 'Nashik', 'Pune', 'Thane'],
  Odisha: ['Bhubaneswar', 'Cuttack', 'Puri'],
  Punjab: ['Amritsar', 'Ludhiana'],
  Rajasthan: ['Jaipur', 'Jodhpur', 'Udaipur'],
  'Tamil Nadu': ['Chennai', 'Coimbatore', 'Madurai', 'Salem'],
  Telangana: ['Hyderabad', 'Warangal'],
  'Uttar Pradesh': ['Agra', 'Kanpur', 'Lucknow', 'Noida', 'Varanasi'],
  Uttarakhand: ['Dehradun'],
  'West Bengal': ['Durgapur', 'Howrah', 'Kolkata'],
};

export const CITIES = Object.values(CITIES_BY_STATE).flat().sort();

/** Returns the state of a city. The city can be in capitals, as in KYC records. */
export function stateOf(city: string): string | undefined {
  const wanted = city.toLowerCase();
  return Object.keys(CITIES_BY_STATE).find((state) =>
    CITIES_BY_STATE[state].some((one) => one.toLowerCase() === wanted),
  );
}

const WEST_AND_SOUTH = ['Maharashtra', 'Gujarat', 'Karnataka', 'Tamil Nadu', 'Telangana'];
const NORTH_AND_EAST = ['Delhi', 'Haryana', 'Uttar Pradesh', 'Bihar', 'Jharkhand', 'West Bengal'];

/**
 * Returns the zone of a state, which affects prices, or "" if the state has none. In zone 2,
 * customers need a proof of address.
 */
export function zoneOf(state: string): 'Zone 1' | 'Zone 2' | '' {
  if (WEST_AND_SOUTH.includes(state)) return 'Zone 1';
  return NORTH_AND_EAST.includes(state) ? 'Zone 2' : '';
}
