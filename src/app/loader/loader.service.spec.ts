/*
 * Follows the loading signal through one navigation that is halted at three points: the routes, a
 * guard and the component. Each point is a subject, so the test decides when the router may go on.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, Routes } from '@angular/router';
import { Subject } from 'rxjs';
import { LoaderService } from './loader.service';

@Component({ changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class ScreenComponent {}

it('shows the line while the code of a screen loads, but not while a guard asks the user something', async () => {
  const routes = new Subject<Routes>();
  const answer = new Subject<boolean>();
  const screen = new Subject<typeof ScreenComponent>();
  const lazy = { path: '', canActivate: [() => answer], loadComponent: () => screen };
  TestBed.configureTestingModule({
    providers: [provideRouter([{ path: 'sale', loadChildren: () => routes }])],
  });
  // The service has to exist before the navigation starts, because it doesn't receive router
  // events from before its creation.
  const { isLoading } = TestBed.inject(LoaderService);
  const seen = [isLoading()];
  const opened = TestBed.inject(Router).navigateByUrl('/sale');
  // Waits until the router has subscribed to this step, records the signal while the step is
  // pending, and then releases it.
  const come = async <T>(what: Subject<T>, value: T) => {
    await vi.waitFor(() => expect(what.observed).toBe(true));
    seen.push(isLoading());
    what.next(value);
    what.complete();
  };
  await come(routes, [lazy]);
  await come(answer, true);
  await come(screen, ScreenComponent);
  await opened;
  // In order: before the navigation, during the routes, during the guard, during the component,
  // and after the end.
  expect([...seen, isLoading()]).toEqual([false, true, false, true, false]);
});
