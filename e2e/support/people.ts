/** The entries for the proposer in most tests. */
export const ARVIND = {
  'First name': 'Arvind',
  'Date of birth': '14/03/1978',
  Gender: 'Male',
  Occupation: 'Teacher',
};

/** The entries for Arvind's brother as the nominee. */
export const MOHAN = {
  'Relationship to the proposer': 'Brother',
  'First name': 'Mohan',
  'Date of birth': '01/01/1980',
  Gender: 'Male',
};

export const ADDRESS = { 'House and street': '14 Lake View Road', 'PIN code': '411038' };

export const CONTACT = { 'Mobile number': '9812044321', 'E-mail': 'arvind@example.com' };
