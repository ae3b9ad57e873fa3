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
import { PageHeaderService } from '../common/page/page-header.service';
import { clearLastSaleStorage } from '../common/session/clear-last-sale';
import { Globals } from '../common/session/globals';
import { ModelDataService } from '../common/session/model-data.service';
import { SellerService } from '../common/session/seller.service';
import { getTextForUser } from '../common/session/text-for-user';
import { SignInService } from '../login/sign-in.service';
import {
  listSuspendedQuotes,
  resumeSuspendedQuote,
  suspendOlvaneQuote,
} from '../olvane/suspended-quotes';
import { createGreetingText, getPortalPagePath, PolicyTask } from './home.rules';
import { getAllowedTileGroups, PortalActions, Tile, VEHICLE_PAPERS_ADDRESS } from './tiles';

/** The home screen, which shows what the user can sell. Opening it clears the last sale. */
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
export default class HomeComponent implements PortalActions {
  private readonly globals = inject(Globals);
  private readonly sellerService = inject(SellerService);
  private readonly pageModels = inject(ModelDataService);
  private readonly policyServicesClient = inject(PolicyServicesClient);
  private readonly signInService = inject(SignInService);
  private readonly router = inject(Router);
  private readonly headingElement = viewChild.required<ElementRef<HTMLElement>>('heading');

  protected readonly greetingText = createGreetingText(
    this.globals.VMUSERDTO?.userName ?? this.pageModels.getPageModel('employeeName'),
    new Date(),
  );
  protected readonly productQuestionText = getTextForUser(
    'What would you like to insure today?',
    'What would you like to sell today?',
  );
  protected readonly isOpeningPortal = signal(false);
  /** The tile with which the user last opened a portal outside the app. If that fails, this tile shows the error. */
  protected readonly openedPortalTile = signal<Tile | undefined>(undefined);
  protected readonly portalErrorText = signal('');
  /** The portal's address if the browser has blocked its window, or ''. The user then gets a link to the portal. */
  protected readonly blockedPortalUrl = signal('');
  /** Why the user can't sell anything yet, or ''. */
  protected readonly missingRightsText = signal(this.signInService.getMissingRightsText());
  /**
   * The tiles that the user can open. If the user lacks an API key or roles, this is only "Vehicle papers", because the
   * products' back ends would refuse all requests.
   */
  protected readonly tileGroups = getAllowedTileGroups(
    this.signInService.getHomeScreenFlags(),
    (address) =>
      (!this.missingRightsText() || address === VEHICLE_PAPERS_ADDRESS) &&
      this.sellerService.canOpenAddress(address),
  );
  protected readonly isLoadingRights = signal(false);
  protected readonly suspendedQuotes;

  constructor() {
    suspendOlvaneQuote(this.pageModels);
    clearLastSaleStorage();
    this.suspendedQuotes = listSuspendedQuotes(this.pageModels);
    inject(PageHeaderService).pageHeader.set(null);
    afterNextRender(() => this.headingElement().nativeElement.focus({ preventScroll: true }));
  }

  protected suspendQuoteAndSelectProduct({ selectedProduct }: Tile): void {
    suspendOlvaneQuote(this.pageModels); // a resumed quote is still open if its page did not load
    if (selectedProduct) this.pageModels.setPageModel('selectedProduct', selectedProduct);
  }

  protected resumeQuote(quoteId: string): void {
    resumeSuspendedQuote(this.pageModels, quoteId);
  }

  protected openTilePortal(tile: Tile): void {
    this.openedPortalTile.set(tile);
    tile.saleLink?.openPortal?.(this);
  }

  protected async retryLoadingRights(): Promise<void> {
    this.isLoadingRights.set(true);
    const canStaySignedIn = await this.signInService.tryReloadingMissingRights().catch(() => true);
    this.isLoadingRights.set(false);
    this.missingRightsText.set(this.signInService.getMissingRightsText());
    if (!canStaySignedIn) void this.router.navigateByUrl('/login');
    else if (!this.missingRightsText()) void this.router.navigateByUrl('/'); // rebuilds the screen with all tiles
  }

  /** Leaves the app, and opens a page of the agent portal in the same tab. */
  onsearchPolicy(subline: string, task: PolicyTask): void {
    location.assign(this.globals.MSG_REDIRECTION_URL_PREFIX + getPortalPagePath(subline, task));
  }

  /** Opens the portal for commercial lines in a new window. */
  commercialClicked(): void {
    const user = this.globals.VMUSERDTO;
    if (!user || this.isOpeningPortal()) return;
    this.isOpeningPortal.set(true);
    this.portalErrorText.set('');
    this.blockedPortalUrl.set('');
    this.policyServicesClient
      .commercial({
        userName: user.quorvelUserId ?? '',
        agentCode: this.globals.COMMERCIAL_AGENT_CODE,
        emailId: user.emailId ?? '',
      })
      .subscribe((outcome) => {
        this.isOpeningPortal.set(false);
        if (!outcome.ok)
          return this.portalErrorText.set(
            'Commercial lines are not available right now. Try again later',
          );
        const token = encodeURIComponent(outcome.value);
        const portalAddress = `${this.globals.commercial_Route}?ctoken=${token}`;
        const portalWindow = window.open(portalAddress, '_blank');
        if (portalWindow) portalWindow.opener = null;
        else this.blockedPortalUrl.set(portalAddress);
      });
  }
}
