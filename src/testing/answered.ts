import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Observable } from 'rxjs';

/** Returns the value that `call` emits when the back end sends `reply`. */
export function answered<T>(call: Observable<T>, reply: object | null): T {
  let result!: T;
  call.subscribe((value) => (result = value));
  TestBed.inject(HttpTestingController)
    .expectOne(() => true)
    .flush(reply);
  return result;
}
