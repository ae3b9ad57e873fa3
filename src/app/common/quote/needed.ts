import { AbstractControl } from '@angular/forms';

/** A field without which a quote can be shared, but doesn't go on. `text`: what it says then, if not the usual. */
export type Needed = readonly [field: AbstractControl<string>, text?: string];
