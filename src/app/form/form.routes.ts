import { Routes } from '@angular/router';
import { FORMS } from '../common/fields/form-providers';
import { FormComponent } from './form.component';

export const FORM_ROUTES: Routes = [{ path: '', providers: FORMS, component: FormComponent }];
