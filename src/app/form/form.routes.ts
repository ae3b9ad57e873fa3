import { Routes } from '@angular/router';
import { FORMS } from '../common/fields/form-providers';
import { FormComponent } from './form.component';

export default [{ path: '', providers: FORMS, component: FormComponent }] satisfies Routes;
