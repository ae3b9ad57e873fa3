/**
 * Supplies the invented people behind the sample quotes, and derives their e-mail addresses and
 * families. PEOPLE is computed from the position of each name, without randomness, so the same
 * customers appear at every start. Two helpers classify family members and illnesses by their
 * text.
 */
export interface Person {
  firstName: string;
  lastName: string;
  gender: 'Male' | 'Female';
  dateOfBirth: string;
  mobileNumber: string;
  city: string;
}

/**
 * sampleQuote uses this person by default.
 */
export const ARVIND: Person = {
  firstName: 'Arvind',
  lastName: 'Mehta',
  gender: 'Male',
  dateOfBirth: '14/03/1978',
  mobileNumber: '9822014321',
  city: 'Pune',
};

const NAMES = `
  Ramesh Iyer, Farida Khan, Joseph Mathew, Lakshmi Narayanan, Harpreet Singh, Anjali Deshpande,
  Vikram Rathore, Meenakshi Pillai, Suresh Reddy, Pooja Agarwal, Imran Shaikh, Kavitha Menon,
  Rajesh Gupta, Sneha Kulkarni, Thomas Kurian, Nandini Rao, Amit Banerjee, Shabana Ansari,
  Prakash Joshi, Divya Nair, Manoj Tiwari, Ritu Malhotra, Ganesh Patil, Sarita Yadav,
  Karthik Subramaniam, Neha Saxena, Dinesh Chauhan, Geeta Bhatt, Abdul Rahman, Swati Jadhav,
  Mohan Das, Rekha Sharma, Nikhil Bose`;
const CITIES = ['Mumbai', 'New Delhi', 'Nashik', 'Kochi', 'Jaipur', 'Bengaluru', 'Kolkata'];

/** Invented customers for the sample quotes. The last person has the latest quote. */
export const PEOPLE: readonly Person[] = [
  ...NAMES.split(',').map((name, index): Person => {
    // The trim removes the line breaks and indents in NAMES. Index 20, Manoj Tiwari, gets the
    // birth date 12/03/1968 and the city Kolkata. Days run from 10 to 27 and months from 1 to 9,
    // so each date is valid and has two-digit parts.
    const [firstName, lastName] = name.trim().split(' ');
    return {
      firstName,
      lastName,
      gender: /[aiu]$/.test(firstName) ? 'Female' : 'Male',
      dateOfBirth: `${10 + (index % 18)}/0${1 + (index % 9)}/${1964 + ((index * 7) % 17)}`,
      mobileNumber: String(9820110000 + index * 13577),
      city: CITIES[index % CITIES.length],
    };
  }),
  ARVIND,
];

export function emailOf({ firstName, lastName }: Person): string {
  return `${firstName}.${lastName}@example.com`.toLowerCase();
}

export function isChild({ relationshipWithProposer }: { relationshipWithProposer: string }) {
  // The match is exact, including upper and lower case.
  return ['Son', 'Daughter'].includes(relationshipWithProposer);
}

/** Whether a proposal with this illness needs the approval of an underwriter or a doctor. */
export function isGrave({ nameOfIllness }: { nameOfIllness: string }): boolean {
  // Finds the words anywhere in the name and in any case, so "Chronic Kidney Disease" counts.
  return /cancer|heart|kidney|stroke/i.test(nameOfIllness);
}

/**
 * The spouse and daughter have fixed first names and birth dates. They share the person's last
 * name, and the spouse has the other gender.
 */
export function familyOf({ firstName, lastName, gender, dateOfBirth }: Person) {
  return {
    Self: { firstName, lastName, gender, dateOfBirth },
    Spouse: {
      firstName: 'Sunita',
      lastName,
      gender: gender === 'Male' ? 'Female' : 'Male',
      dateOfBirth: '02/11/1981',
    },
    Daughter: { firstName: 'Isha', lastName, gender: 'Female', dateOfBirth: '21/06/2012' },
  };
}
