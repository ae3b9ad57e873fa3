/*
 * Maps the empty path to the enquiry page, as default export.
 */
import { Routes } from '@angular/router';
import { FormComponent } from './form.component';

export default [{ path: '', component: FormComponent }] satisfies Routes;
