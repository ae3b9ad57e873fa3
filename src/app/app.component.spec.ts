/*
 * A router with one working and one failing route drives the real `AppComponent`, to show that its
 * error message appears after a failed load and goes away with the next navigation.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { AppComponent } from './app.component';

@Component({ selector: 'app-any', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class AnyComponent {}

it('shows an error when the code of a screen does not load, until another screen opens', async () => {
  // The constructor of `AppComponent` sets the `href` of this element and would throw without it.
  document.head.insertAdjacentHTML('beforeend', '<link id="theme-css" />');
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { path: 'there', component: AnyComponent },
        { path: 'gone', loadComponent: () => Promise.reject(new TypeError('Failed to fetch')) },
      ]),
    ],
  });
  const app = TestBed.createComponent(AppComponent);
  const page: HTMLElement = app.nativeElement;
  const open = async (address: string) => {
    // The failed load rejects the navigation's promise, which would end the test before it could
    // look at the message.
    await TestBed.inject(Router)
      .navigateByUrl(address)
      .catch(() => false);
    await app.whenStable();
  };

  await open('/gone?status=new');
  expect(page.querySelector('[role=alert] a')?.getAttribute('href')).toBe('./gone?status=new');
  await open('/there');
  expect(page.querySelector('[role=alert]')).toBeNull();
});
