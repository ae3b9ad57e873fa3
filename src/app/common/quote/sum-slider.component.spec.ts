/*
 * Checks the text of the button that the sum slider shows while no sum is chosen, before and after
 * a choice.
 */
import { TestBed } from '@angular/core/testing';
import { SumSliderComponent } from './sum-slider.component';

it('offers to keep the last sum, or to choose one if there was none', () => {
  const slider = TestBed.createComponent(SumSliderComponent);
  slider.componentRef.setInput('sums', [100000, 150000]);
  const offered = (['', '150000', ''] as const).map((sum) => {
    slider.componentRef.setInput('value', sum);
    // The slider remembers a sum only if it was read while it was set, so the view has to be
    // updated in each pass.
    slider.detectChanges();
    const [button] = (slider.nativeElement as HTMLElement).getElementsByClassName('keep');
    return button?.textContent.trim();
  });
  expect(offered).toEqual(['Choose ₹1 lakh', undefined, 'Keep ₹1.5 lakh']);
});
