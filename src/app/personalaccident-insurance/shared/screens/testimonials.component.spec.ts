/*
 * Tests the scrolling of the testimonials with a faked layout, since the test environment doesn't
 * measure elements.
 */
import { TestBed } from '@angular/core/testing';
import { Globals } from '../../../common/session/globals';
import { TestimonialsComponent } from './testimonials.component';

const TESTIMONIALS = ['First', 'Second', 'Third'].map((text) => ({ text, customer: 'Asha, Pune' }));

it('shows testimonials one by one, and nothing if there are none', async () => {
  const scrollTo = vi.fn();
  Element.prototype.scrollTo = scrollTo; // missing in the browser of these tests
  // With three cards in a row 900 wide, each card takes 300, so the cards start at 0, 300 and 600.
  vi.spyOn(Element.prototype, 'scrollWidth', 'get').mockReturnValue(900);
  const open = async (Testimonials: typeof TESTIMONIALS) => {
    TestBed.resetTestingModule().configureTestingModule({
      providers: [{ provide: Globals, useValue: { Testimonials } }],
    });
    const fixture = TestBed.createComponent(TestimonialsComponent);
    await fixture.whenStable();
    return fixture.nativeElement as HTMLElement;
  };

  const screen = await open(TESTIMONIALS);
  // Opens on the middle card: index 1, at 900 * 1 / 3.
  expect(scrollTo).toHaveBeenLastCalledWith(expect.objectContaining({ left: 300 }));
  // The mocked `scrollTo` moves nothing, so the test sets the position and fires the event itself.
  // Only then does the component know that card 1 is current and "Next" means card 2.
  screen.querySelector('ul')!.scrollLeft = 300;
  screen.querySelector('ul')!.dispatchEvent(new Event('scroll'));
  screen.querySelector<HTMLElement>('[aria-label="Next"]')!.click();
  expect(scrollTo).toHaveBeenLastCalledWith(expect.objectContaining({ left: 600 }));

  expect((await open([])).textContent.trim()).toBe('');
});
