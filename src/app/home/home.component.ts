import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Router, RouterLink } from '@angular/router';
import { PolicyServicesClient } from '../common/backend/policy-services-client';
import { BusyComponent } from '../common/look/busy.component';
import { IconComponent } from '../common/look/icon.component';
import { InViewDirective } from '../common/look/in-view.directive';
import { MessageComponent } from '../common/look/message.component';
import { PageHeadService } from '../common/page/page-head.service';
import { Globals } from '../common/session/globals';
import { forgetJourneys } from '../common/session/journeys';
import { ModelDataService } from '../common/session/model-data.service';
import { toReader } from '../common/session/reader';
import { SellerService } from '../common/session/seller.service';
import { SignInService } from '../login/sign-in.service';
import { quotesAside, setAside, takeUp } from '../olvane/set-aside';
import { greeting, policyPage, PolicyTask } from './home.rules';
import { linesFor, PAPERS, Tile, WaysOut } from './tiles';

/** What the seller may sell. Each journey starts here, with nothing of the last one. */
@Component({
  selector: 'app-home',
  imports: [
    BusyComponent,
    IconComponent,
    InViewDirective,
    MatButton,
    MessageComponent,
    NgTemplateOutlet,
    RouterLink,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './home.component.html',
  styleUrl: './home.component.css',
})
export default class HomeComponent implements WaysOut {
  private readonly globals = inject(Globals);
  private readonly seller = inject(SellerService);
  private readonly pages = inject(ModelDataService);
  private readonly policyServices = inject(PolicyServicesClient);
  private readonly signIn = inject(SignInService);
  private readonly router = inject(Router);
  private readonly heading = viewChild.required<ElementRef<HTMLElement>>('heading');

  protected readonly greeting = greeting(
    this.globals.VMUSERDTO?.userName ?? this.pages.getPageModel('employeeName'),
    new Date(),
  );
  protected readonly question = toReader(
    'What would you like to insure today?',
    'What would you like to sell today?',
  );
  protected readonly opening = signal(false);
  /** The tile by which the user wanted to leave the app. What came of that stands there. */
  protected readonly left = signal<Tile | undefined>(undefined);
  protected readonly problem = signal('');
  /** The portal that the browser has not opened by itself. */
  protected readonly blocked = signal('');
  /** Why nothing can be sold, though the services may yet tell otherwise. */
  protected readonly missing = signal(this.signIn.missing());
  /** Without a key, no back end of a product answers: only what needs none is offered. */
  protected readonly lines = linesFor(
    this.signIn.rights(),
    (address) => (!this.missing() || address === PAPERS) && this.seller.mayOpen(address),
  );
  protected readonly asking = signal(false);
  protected readonly aside;

  constructor() {
    setAside(this.pages);
    forgetJourneys();
    this.aside = quotesAside(this.pages);
    inject(PageHeadService).head.set(null);
    afterNextRender(() => this.heading().nativeElement.focus({ preventScroll: true }));
  }

  protected leaveNote({ selectedProduct }: Tile): void {
    setAside(this.pages); // the page of one that was taken up may not have opened
    if (selectedProduct) this.pages.setPageModel('selectedProduct', selectedProduct);
  }

  protected goOnWith(quoteId: string): void {
    takeUp(this.pages, quoteId);
  }

  protected leave(tile: Tile): void {
    this.left.set(tile);
    tile.start?.open?.(this);
  }

  protected async askAgain(): Promise<void> {
    this.asking.set(true);
    const isAsked = await this.signIn.complete().catch(() => true);
    this.asking.set(false);
    this.missing.set(this.signIn.missing());
    if (!isAsked) void this.router.navigateByUrl('/login');
    else if (!this.missing()) void this.router.navigateByUrl('/'); // opens anew, with all tiles
  }

  /** Leaves the app for the agent portal. */
  onsearchPolicy(subline: string, task: PolicyTask): void {
    location.assign(this.globals.MSG_REDIRECTION_URL_PREFIX + policyPage(subline, task));
  }

  /** Opens the portal for commercial lines beside the app. */
  commercialClicked(): void {
    const user = this.globals.VMUSERDTO;
    if (!user || this.opening()) return;
    this.opening.set(true);
    this.problem.set('');
    this.blocked.set('');
    this.policyServices
      .commercial({
        userName: user.quorvelUserId ?? '',
        agentCode: this.globals.COMMERCIAL_AGENT_CODE,
        emailId: user.emailId ?? '',
      })
      .subscribe((outcome) => {
        this.opening.set(false);
        if (!outcome.ok)
          return this.problem.set('Commercial lines are not available right now. Try again later');
        const token = encodeURIComponent(outcome.value);
        const address = `${this.globals.commercial_Route}?ctoken=${token}`;
        const beside = window.open(address, '_blank');
        if (beside) beside.opener = null;
        else this.blocked.set(address);
      });
  }
}
