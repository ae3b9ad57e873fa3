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
import { MessageComponent } from '../common/look/message.component';
import { ScrollIntoViewDirective } from '../common/look/scroll-into-view.directive';
import { PageHeadService } from '../common/page/page-head.service';
import { clearLastSale } from '../common/session/clear-last-sale';
import { Globals } from '../common/session/globals';
import { ModelDataService } from '../common/session/model-data.service';
import { SellerService } from '../common/session/seller.service';
import { textForUser } from '../common/session/text-for-user';
import { SignInService } from '../login/sign-in.service';
import { resumeSuspendedQuote, suspendedQuotes, suspendQuote } from '../olvane/suspended-quotes';
import { greeting, policyPage, PolicyTask } from './home.rules';
import { PAPERS_ADDRESS, PortalLinks, Tile, tileGroupsFor } from './tiles';

/** What the seller may sell. Each journey starts here, with nothing of the last one. */
@Component({
  selector: 'app-home',
  imports: [
    BusyComponent,
    IconComponent,
    ScrollIntoViewDirective,
    MatButton,
    MessageComponent,
    NgTemplateOutlet,
    RouterLink,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './home.component.html',
  styleUrl: './home.component.css',
})
export default class HomeComponent implements PortalLinks {
  private readonly globals = inject(Globals);
  private readonly seller = inject(SellerService);
  private readonly pageModels = inject(ModelDataService);
  private readonly policyServices = inject(PolicyServicesClient);
  private readonly signIn = inject(SignInService);
  private readonly router = inject(Router);
  private readonly heading = viewChild.required<ElementRef<HTMLElement>>('heading');

  protected readonly greeting = greeting(
    this.globals.VMUSERDTO?.userName ?? this.pageModels.getPageModel('employeeName'),
    new Date(),
  );
  protected readonly question = textForUser(
    'What would you like to insure today?',
    'What would you like to sell today?',
  );
  protected readonly isOpening = signal(false);
  /** The tile by which the user wanted to leave the app. What came of that stands there. */
  protected readonly portalTile = signal<Tile | undefined>(undefined);
  protected readonly problem = signal('');
  /** The portal that the browser has not opened by itself. */
  protected readonly blockedAddress = signal('');
  /** Why nothing can be sold, though the services may yet tell otherwise. */
  protected readonly missingRights = signal(this.signIn.missingRights());
  /** Without a key, no back end of a product answers: only what needs none is offered. */
  protected readonly tileGroups = tileGroupsFor(
    this.signIn.homeFlags(),
    (address) =>
      (!this.missingRights() || address === PAPERS_ADDRESS) && this.seller.mayOpen(address),
  );
  protected readonly isLoadingRights = signal(false);
  protected readonly quotesSetAside;

  constructor() {
    suspendQuote(this.pageModels);
    clearLastSale();
    this.quotesSetAside = suspendedQuotes(this.pageModels);
    inject(PageHeadService).head.set(null);
    afterNextRender(() => this.heading().nativeElement.focus({ preventScroll: true }));
  }

  protected prepareSale({ selectedProduct }: Tile): void {
    suspendQuote(this.pageModels); // the page of one that was taken up may not have opened
    if (selectedProduct) this.pageModels.setPageModel('selectedProduct', selectedProduct);
  }

  protected resumeQuote(quoteId: string): void {
    resumeSuspendedQuote(this.pageModels, quoteId);
  }

  protected openPortal(tile: Tile): void {
    this.portalTile.set(tile);
    tile.start?.openPortal?.(this);
  }

  protected async retryRights(): Promise<void> {
    this.isLoadingRights.set(true);
    const isAsked = await this.signIn.retryRights().catch(() => true);
    this.isLoadingRights.set(false);
    this.missingRights.set(this.signIn.missingRights());
    if (!isAsked) void this.router.navigateByUrl('/login');
    else if (!this.missingRights()) void this.router.navigateByUrl('/'); // opens anew, with all tiles
  }

  /** Leaves the app for the agent portal. */
  onsearchPolicy(subline: string, task: PolicyTask): void {
    location.assign(this.globals.MSG_REDIRECTION_URL_PREFIX + policyPage(subline, task));
  }

  /** Opens the portal for commercial lines beside the app. */
  commercialClicked(): void {
    const user = this.globals.VMUSERDTO;
    if (!user || this.isOpening()) return;
    this.isOpening.set(true);
    this.problem.set('');
    this.blockedAddress.set('');
    this.policyServices
      .commercial({
        userName: user.quorvelUserId ?? '',
        agentCode: this.globals.COMMERCIAL_AGENT_CODE,
        emailId: user.emailId ?? '',
      })
      .subscribe((outcome) => {
        this.isOpening.set(false);
        if (!outcome.ok)
          return this.problem.set('Commercial lines are not available right now. Try again later');
        const token = encodeURIComponent(outcome.value);
        const address = `${this.globals.commercial_Route}?ctoken=${token}`;
        const portal = window.open(address, '_blank');
        if (portal) portal.opener = null;
        else this.blockedAddress.set(address);
      });
  }
}
