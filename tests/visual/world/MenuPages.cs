/*
 * Walks through the main menu of the running game by calling its panels directly, and saves a
 * picture of each page if a folder is given. The table _stops holds a name, an open action and an
 * optional close action for each page; Guide.Walk runs them in order, once per language. Many
 * stops build on the one before, which then has no close action, so their order matters. The
 * helpers below the table fill profiles with made-up progress, mostly as JSON, before they open a
 * page. The static _isDone tells the scene when its own screenshot is due.
 */
using System.Collections;
using System.Globalization;
using Database;
using Network;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Series;
using Zorvik.Catalogs.TargetingMessage;
using Zorvik.Common;
using Zorvik.Graphics;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.Elite.UI;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Kivo.SeasonPass;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI;
using Zorvik.Kivo.Shop.UI.Tile;
using Zorvik.Kivo.TargetingMessage.UI;
using Zorvik.Kivo.Tutorial;
using Zorvik.Kivo.UI;
using Zorvik.Localization;
using Zorvik.UI;
using static GameManager;
using Component = Engine.Component;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Visual.World;

/// <summary>Starts the whole game and opens each page and popup of its main menu.</summary>
public sealed class MenuPages : VisualScene
{
    /// <summary>
    /// Null means that no pictures are saved. The pages are then shown uncovered, and the scene's
    /// screenshot is due after 20 s instead of after the last page.
    /// </summary>
    private static readonly string? _folder = Environment.GetEnvironmentVariable("MENU_PICTURES");
    /// <summary>
    /// Codes separated by single spaces. Each one costs a full walk through the stops: "eng fra"
    /// opens every selected page twice, first in English and then in French.
    /// </summary>
    private static readonly string[] _languages = (Environment.GetEnvironmentVariable("MENU_LANGUAGES") ?? "eng").Split(' ');
    /// <summary>
    /// Null selects all pages. The names are compared exactly with those in _stops.
    /// </summary>
    private static readonly string[]? _chosenPages = Environment.GetEnvironmentVariable("MENU_ONLY")?.Split(' ');

    /// <summary>
    /// Only the presence of the variable counts, so MENU_FAST=0 switches it on as well. It has no
    /// effect unless MENU_ONLY is set, because without a selection no page is skipped.
    /// </summary>
    private static readonly bool _isFast = Environment.GetEnvironmentVariable("MENU_FAST") is not null;

    /// <summary>
    /// How long the stop "film" stays open, in place of the 1.2 s of the other stops.
    /// </summary>
    private const float CinematicSeconds = 4f;

    /// <summary>
    /// Set by Walk after the last language and read by ScreenshotTime, which then falls from its
    /// maximum to 0.
    /// </summary>
    private static bool _isDone;

    public override string Shows => "every page and popup of the main menu, one after the other";
    public override string Variables =>
        """
            MENU_PICTURES=FOLDER: with --shot, saves a screenshot of each page there
            MENU_LANGUAGES="eng fra ger spa ita": languages of the screenshots
            MENU_ONLY="duel leagues": only these pages; MENU_FAST=1 skips all others
            MENU_DAY=2027-04-14: another date
            """;
    public override bool NeedsContent => true;

    /// <summary>If MENU_PICTURES is set, the screenshot is taken once all pages have been shown.</summary>
    public override float ScreenshotTime =>
        _folder is null ? 20f
        : _isDone ? 0f
        : float.MaxValue;

    /// <summary>
    /// TryParse returns false for a missing or unreadable MENU_DAY, and the game then gets null
    /// instead of a clock of its own. The guide has to outlive scene changes, since it is created
    /// before the main menu has opened and its routine runs until the last page.
    /// </summary>
    public override void Build()
    {
        WholeGame.Start(
            time: DateTime.TryParse(Environment.GetEnvironmentVariable("MENU_DAY"), CultureInfo.InvariantCulture, out DateTime day)
                ? new OtherDay(day)
                : null
        );
        var guide = new SceneObject("Guide");
        Engine.EngineObject.KeepAcrossScenes(guide);
        guide.AddComponent<Guide>();
    }

    private sealed class OtherDay(DateTime day) : TimeProvider
    {
        /// <summary>
        /// The distance is fixed once, so the clock starts at the given moment and then runs on at
        /// normal speed. If it is 06:00 UTC and MENU_DAY names tomorrow, the offset is 18 hours and
        /// the game begins at midnight UTC.
        /// </summary>
        private readonly TimeSpan _offset = day - DateTime.UtcNow;

        public override DateTimeOffset GetUtcNow() => DateTimeOffset.UtcNow + _offset;
    }

    private sealed class Guide : Component
    {
        /// <summary>
        /// Searches the scene at each use instead of keeping a reference, so it follows the menu if
        /// the scene is loaded again. It can be used only once the main menu is open, which Walk
        /// waits for.
        /// </summary>
        private static UIMainMenu Menu => Scenes.FindComponent<UIMainMenu>()!;

        /// <summary>Shows one of the game's messages, even if its conditions aren't met.</summary>
        private static void ShowMessage(string name) =>
            TargetingMessagePopup.Instance.Show(
                [DatabaseManager.Instance.GetCatalog<TargetingMessageCatalog>()!.Data.Descriptions.First(message => message.Name == name)],
                static _ => { }
            );

        /// <summary>
        /// Presses the info button of the first tile of that type in the given tab. If the tab has
        /// no such tile, the list pattern doesn't match and nothing opens.
        /// </summary>
        private static void ShowOffer(int tab, TileType type)
        {
            if (Menu.ShopPanel!.Tabs[tab].GetShopTilesByType(type) is [var tile, ..])
                tile.OnInfoButtonClicked();
        }

        /// <summary>
        /// The end lies one day after the call, so the discount is still running whenever the page
        /// is shown.
        /// </summary>
        private static DiscountContainer Discount(string pack) =>
            new(DiscountType.InAppPurchase, pack, "", "Tickets", DateTime.UtcNow.AddDays(1), 15, "");

        /// <summary>
        /// Opens the popup for an item directly. Unlike the overload above it needs no tile, so the
        /// item doesn't have to be on offer in the shop at the moment.
        /// </summary>
        private static void ShowOffer(ShopContentType content, Store.IQuorStoreItem item) =>
            ShopPopup.Instance.Show(content, item, callback: null);

        /// <summary>
        /// The pages and popups, with the actions that open and close them. The second action is null if nothing needs to be closed.
        /// </summary>
        private static readonly (string Name, Action Open, Action? Close)[] _stops =
        [
            ("duel", static () => Menu.OpenPage(MainMenuPage.Duel), null),
            ("league-dot", static () => GiveCups(1030, league: 6), null),
            (
                "leagues",
                static () => Menu.LeagueInfosPanel!.UpdateEliteAndShow(),
                static () =>
                {
                    Menu.LeagueInfosPanel!.Hide();
                    // Takes back the cups and league that the stop "league-dot" has given. 0 cups
                    // in league 9 is the state to which the stops return after a change.
                    GiveCups(0, league: 9);
                }
            ),
            (
                "leagues-first",
                static () =>
                {
                    // The order counts: the stored key is deleted before the tutorial is restarted
                    // and registered, and the panel opens last, so that it meets a tutorial that
                    // hasn't been seen yet.
                    GiveCups(120, league: 8);
                    StoredPrefsHelper.DeleteKey(TutorialManager.LEAGUE_EXPLAINED);
                    TutorialManager.Instance.RestartTutorial(TutorialManager.Instance.GetDynamicTutorial(5)!);
                    TutorialManager.Instance.RegisterTutorials();
                    Menu.LeagueInfosPanel!.UpdateEliteAndShow();
                },
                static () =>
                {
                    // Steps back as a player would instead of hiding the panel directly, as
                    // "leagues" does. The reset comes afterwards because GiveCups opens the duel
                    // page.
                    BackButton.Instance.PerformBack();
                    GiveCups(0, league: 9);
                }
            ),
            (
                "lesson-hands",
                static () =>
                    RoutineManager.Start(
                        TutorialManager
                            .Instance.GetDynamicTutorial(1)!
                            .TutorialSequence[^1]
                            .LoadCustomPanelTemplateAsync(
                                static (template, _) =>
                                {
                                    // Shows a copy, so that the close action can destroy it
                                    // without touching the loaded template. This runs in the
                                    // callback of an asynchronous load, after the open action has
                                    // returned; the panel must therefore appear within the time
                                    // that Walk waits before the screenshot.
                                    SceneObject shown = Engine.EngineObject.Clone(template.SceneObject);
                                    shown.Transform.SetParent(TutorialManager.Instance.TutorialCanvas!.Transform, keepWorldPlace: false);
                                    shown.GetComponent<Tuto_ChooseControls>()!._panel.SetActive(true);
                                }
                            )
                    ),
                static () => Engine.EngineObject.Destroy(Scenes.FindComponent<Tuto_ChooseControls>()!.SceneObject)
            ),
            (
                "lesson-aids",
                static () =>
                    RoutineManager.Start(
                        TutorialManager
                            .Instance.GetDynamicTutorial(6)!
                            .TutorialSequence[0]
                            .LoadCustomPanelTemplateAsync(
                                static (template, _) =>
                                {
                                    SceneObject shown = Engine.EngineObject.Clone(template.SceneObject);
                                    shown.Transform.SetParent(TutorialManager.Instance.TutorialCanvas!.Transform, keepWorldPlace: false);
                                    // Presses the button of the panel at once, so the picture
                                    // shows what comes after it. As in "lesson-hands", the panel
                                    // is a copy that the close action destroys.
                                    shown.GetComponent<Tuto_ChangeAssists>()!.OnLetsTryButtonPressed();
                                }
                            )
                    ),
                static () => Engine.EngineObject.Destroy(Scenes.FindComponent<Tuto_ChangeAssists>()!.SceneObject)
            ),
            (
                "league-news",
                static () => Menu.LeagueChangeWidget!.OnNotifyLeagueChanged(7, 6, newHighestLeague: true),
                static () => Menu.LeagueChangeWidget!.OnOkButtonClicked()
            ),
            ("film", static () => Menu.CarCamera!.ForceActivateAttractMode(), static () => Menu.CarCamera!.ForceDeactivateAttractMode()),
            (
                "advert",
                static () => global::Ads.VideoAdScreen.Instance.Show("incentive", static _ => { }),
                static () => global::Ads.VideoAdScreen.Instance.Skip()
            ),
            ("single", static () => Menu.OpenPage(MainMenuPage.Single), null),
            ("events", static () => Menu.OpenPage(MainMenuPage.Event), null),
            (
                "events-results",
                static () => ShowEvents(GPEventManager.Instance.ActiveSeasonAgents[1].UtcEnd.AddDays(2) - DateTime.UtcNow),
                static () => ShowEvents(TimeSpan.Zero)
            ),
            ("season", static () => Menu.GPEventPanel!.OpenSeasonGetProfilesSubPanel(SeriesIds.GrandPrixSeason), null),
            (
                "season-league",
                static () =>
                {
                    // Works on the season page that the stop "season" has left open. The close
                    // action undoes both steps, because the following stops use the same page.
                    Season.ShowHeader();
                    Season.Calendar.Items.First().DisplayLeagueText(true);
                },
                static () =>
                {
                    Season.HideHeader();
                    Season.Calendar.Items.First().DisplayLeagueText(false);
                }
            ),
            ("season-rank", static () => Season.ShowPanel(GPEventUISeasonSubPanel.SeasonalSubCategory.MyRankTab), null),
            (
                "season-standings",
                static () => Season.ShowPanel(GPEventUISeasonSubPanel.SeasonalSubCategory.StandingsTab),
                static () => Season.ShowPanel(0)
            ),
            ("season-ranks", static () => ShowSeasonRanks(), null),
            (
                "season-ranks-best",
                static () => Scenes.FindComponent<GPEventUISeasonLeaderboardSubPanel>()!.OnPushButtonTopRanks(),
                static () => Engine.EngineObject.DestroyNow(Scenes.FindComponent<GPEventUISeasonLeaderboardSubPanel>()!.SceneObject)
            ),
            ("prix-rewards", static () => Menu.GPEventPanel!.OpenEventRewardsSubPanel(GrandPrix(1)), null),
            (
                "prix-ranks",
                static () => Menu.GPEventPanel!.SeasonalDataPanel.ShowCurrentGPEventLeaderboard(GrandPrix(1)),
                static () => Menu.GPEventPanel!.SeasonalDataPanel.Close()
            ),
            (
                "prix-retry",
                static () => Season.OpenRetryPopup(GrandPrix(1).SeasonUID, GrandPrix(1)),
                static () => GPEventRetryPopup.Instance.Hide()
            ),
            ("series", static () => Menu.GPEventPanel!.OpenSeriesSubPanel(GrandPrix(1)), static () => BackButton.Instance.PerformBack()),
            ("series-driven", static () => ShowDriven(), static () => BackButton.Instance.PerformBack()),
            (
                "series-reward",
                static () =>
                {
                    // The series page is opened with a driven profile first, since the reward
                    // popup belongs to it. The close action hides only the popup: the page below
                    // stays for "series-task".
                    ShowDriven();
                    Scenes.FindComponent<GPEventUISeriesSubPanel>()!.OpenSerieReward(GrandPrix(1).GPEventSeries[0]);
                },
                static () => Scenes.FindComponent<GPEventRewardPopup>()!.Hide()
            ),
            (
                "series-task",
                static () => Scenes.FindComponent<GPEventUISeriesSubPanel>()!.OpenSerieReward(GrandPrix(1).GPEventSeries[1]),
                static () =>
                {
                    Scenes.FindComponent<GPEventRewardPopup>()!.OnBack();
                    // The first call leaves the popup, and this one leaves the series page that
                    // "series-reward" opened.
                    BackButton.Instance.PerformBack();
                }
            ),
            (
                "series-ranks",
                static () =>
                {
                    ShowDriven();
                    // The leaderboard needs the agent of the event. It is taken from the topmost
                    // sub-panel, which is the series page that ShowDriven has just opened, so the
                    // two lines can't be swapped.
                    Menu.GPEventPanel!.OpenLeaderboardsSubPanel(((IGPEventUISubPanel)Menu.GPEventPanel.PeekSubPanel()).CurEventAgent);
                },
                null
            ),
            (
                "series-best",
                static () => Scenes.FindComponent<GPEventUILeaderboardSubPanel>()!.OnPushButtonTopRanks(),
                static () =>
                {
                    // Two steps back, because "series-ranks" has left two pages open: the
                    // leaderboard and the series page under it.
                    BackButton.Instance.PerformBack();
                    BackButton.Instance.PerformBack();
                }
            ),
            ("prix-points", static () => RunPoints(8_400, 33_600), static () => BackButton.Instance.PerformBack()),
            ("season-result", static () => Scenes.FindComponent<GPEventRewardPopup>()!.OpenEventNoRewardPanel(Cup, Ended(9_800)), null),
            (
                "season-tiers",
                static () => Scenes.FindComponent<GPEventRewardPopup>()!.OpenRewardDetailsPanel(),
                static () => Scenes.FindComponent<GPEventRewardPopup>()!.Hide()
            ),
            (
                "season-prize",
                static () => Scenes.FindComponent<GPEventRewardPopup>()!.OpenEventRewardPanel(Cup, Ended(241_800)),
                static () => Scenes.FindComponent<GPEventRewardPopup>()!.Hide()
            ),
            (
                "cup",
                static () =>
                    Menu.GPEventPanel!.OpenSeasonGetProfilesSubPanel(
                        GPEventManager.Instance.ActiveSeasonAgents[1].ContentDescription!.UniqueID
                    ),
                null
            ),
            (
                "cup-rewards",
                static () => Season.ShowPanel(GPEventUISeasonSubPanel.SeasonalSubCategory.RewardsTab),
                static () => ShowEvents(GPEventManager.Instance.ActiveSeasonAgents[1].UtcEnd.AddDays(8) - DateTime.UtcNow)
            ),
            (
                "cup-open",
                static () =>
                    Menu.GPEventPanel!.OpenSeasonGetProfilesSubPanel(
                        GPEventHelper
                            .GetOnGoingGPEventSeasonDescriptions()
                            .Find(static season => SeasonPassHelper.IsEventPassForSale(season))!
                            .UniqueID
                    ),
                null
            ),
            (
                "cup-pass",
                static () => ShowPassRewards(),
                static () =>
                {
                    // Brings the clock back to the present. The close action of "cup-rewards" had
                    // moved it to eight days after the end of the second season, so that
                    // "cup-open" finds another season going on. The grand prix season is then
                    // opened again for the stops that follow.
                    ShowEvents(TimeSpan.Zero);
                    Menu.GPEventPanel!.OpenSeasonGetProfilesSubPanel(SeriesIds.GrandPrixSeason);
                }
            ),
            (
                "prix-news",
                static () =>
                    GrandPrixPopups
                        .AddNews(PopupManager.Instance)
                        .Show(GPEventManager.Instance.SeasonalContentCatalog.GetContentDescriptions<GPEventDescription>()[1]),
                static () => GPEventSeasonsJoinPopup.Instance.Hide()
            ),
            ("prix-join", static () => ShowJoinPopup(), static () => GPEventJoinPopup.Instance.Hide()),
            ("prix-tier", static () => ShowReachedTier(), static () => GPEventSeasonTierChangePopup.Instance.Hide()),
            (
                "prix-cars",
                static () =>
                    GPEventSeasonCarSelectionPopUp.Instance.Show(
                        [.. SeriesTeams.All.Select(static team => SeriesIds.SoldCars + team.Id)],
                        static _ => { },
                        isRestrictedSeason: true
                    ),
                static () => GPEventSeasonCarSelectionPopUp.Instance.Hide()
            ),
            ("all-races", static () => Menu.ShowRaceSelectorPanel(), static () => Menu.Back()),
            ("missions", static () => Menu.OpenPage(MainMenuPage.Challenges), null),
            ("missions-going", static () => ShowMissions(), null),
            (
                "achievements",
                static () => Scenes.FindComponent<Zorvik.UI.UIAchievementMenu>(includeInactive: true)!.Open(),
                static () => Scenes.FindComponent<Zorvik.UI.UIAchievementMenu>()!.Close()
            ),
            (
                "achievement",
                static () =>
                    Achievements
                        .AchievementManager.Instance.GetAchievements()
                        .ForEach(static each =>
                            (
                                each.CommonId == "DUELS_3" ? Achievements.AchievementManager.Instance.GetAgent(each) : null
                            )?.ThrowProgressChangedEvent(3)
                        ),
                null
            ),
            ("contest-rewards", static () => ShowContestRewards(), static () => Scenes.FindComponent<Rewards.RewardMessageUI>()!.Hide()),
            ("garage", static () => Menu.OpenPage(MainMenuPage.Custo), null),
            ("garage-price", static () => Cars.OnLeftScrollingClick(), static () => Cars.OnRightScrollingClick()),
            ("paint-livery", static () => Cars.OnCustomizationLocationsClicked(), null),
            ("paint-offer", static () => Livery.TextureList.SelectItem(4), static () => ShopPopup.Instance.Hide()),
            ("paint-new", static () => Livery.TextureList.SelectItem(3), null),
            ("paint-colour", static () => Livery.TabsController.NotifyEnabled(Livery.TabsController.ButtonList[1]), null),
            ("paint-other-side", static () => Livery.OnOtherSideClicked(), null),
            ("paint-sticker", static () => Livery._custoLocationsManager.OnCustoLocationClicked(4), null),
            ("paint-name", static () => Stickers.TextureList.SelectItem(4), null),
            ("paint-name-colour", static () => Stickers.TabsController.NotifyEnabled(Stickers.TabsController.ButtonList[1]), null),
            ("paint-nose", static () => Livery._custoLocationsManager.OnCustoLocationClicked(1), static () => LeavePaintShop()),
            ("research", static () => Menu.OpenPage(MainMenuPage.RnD), null),
            (
                "research-character",
                static () => Research._stats.GetComponentInChildren<RnDSpiderGraph>()!.OnSpiderClicked(),
                static () => Research._stats.GetComponentInChildren<RnDSpiderGraph>()!._spiderPopUp!.SetActive(false)
            ),
            ("parts", static () => Research.OpenNoFilterInventory(), null),
            ("parts-by-power", static () => Research.InventoryPanel.ApplyFilter(RnDInventoryFilter.Power), null),
            ("part-carried", static () => CarryPart(), static () => PerformancePartUIManager.Instance.ReturnPickedPart()),
            ("parts-to-find", static () => Research.InventoryPanel._scrollRect.HorizontalNormalizedPosition = 1f, null),
            ("large-card", static () => Research.Deck.Parts[1].ToggleEnlarged(), static () => RnDBigCardPanel.Instance.DisableBigCard()),
            ("better-part", static () => Research.Deck.Parts[1].HandleUpgrade(), static () => RnDUpgradeMenu.Instance.Hide()),
            ("better-part-done", static () => ImprovePart(), static () => RnDUpgradeMenu.Instance.Hide()),
            (
                "copies",
                static () => Research.Deck.Parts[1].HandleRecycle(),
                static () =>
                {
                    RnDRecycleMenu.Instance.Hide();
                    // The inventory has been open since the stop "parts". It is closed only here,
                    // after the menu on top of it.
                    Research.CloseInventory();
                }
            ),
            ("copies-done", static () => RecycleCopies(), static () => RnDRecycleMenu.Instance.Hide()),
            (
                "blueprint",
                static () => Place(1)._researchPopup.Show(PartRarity.Rare, 5, static _ => { }),
                static () => Place(1)._researchPopup.Hide()
            ),
            ("hurry", static () => Place(0).OnButtonClicked(), static () => Place(0)._fastTrackPopup.Hide()),
            (
                "found",
                static () => ResearchManagerUI.Instance.OpenBlueprintResearchedMenu([Research.Deck.Parts[0].Part!]),
                static () => ResearchManagerUI.Instance._researchFinishedMenu.Hide()
            ),
            ("shop", static () => Menu.OpenPage(MainMenuPage.Shop), null),
            ("shop-middle", static () => OpenShop(league: 5), null),
            ("shop-best", static () => OpenShop(league: 0), static () => OpenShop(league: 9)),
            ("shop-teams", static () => Menu.ShopPanel!.ShowSection(ShopSectionCategory.TeamTab), null),
            ("shop-team", static () => ShowOffer(1, TileType.Team), static () => ShopPopup.Instance.Hide()),
            ("holidays", static () => Holidays.Show(), static () => Holidays.Hide()),
            ("holidays-open", static () => ShowOpenedDoors(hasPass: false), static () => Holidays.Hide()),
            ("holidays-gift", static () => ShowGift(), static () => KivoRewardFeedbackManager.Instance.OnCloseClick()),
            ("holidays-pass", static () => ShowOpenedDoors(hasPass: true), static () => Holidays.Hide()),
            ("message", static () => ShowMessage("PAINT"), static () => TargetingMessagePopup.Instance.HandleBackButton()),
            ("message-haunted", static () => ShowMessage("HAUNTED"), static () => TargetingMessagePopup.Instance.HandleBackButton()),
            ("message-parts", static () => ShowMessage("PARTS"), static () => TargetingMessagePopup.Instance.HandleBackButton()),
            (
                "shop-car",
                static () => ShowOffer(ShopContentType.CarPack, ShopHelpers.GetCarStoreItems()[3]),
                static () => ShopPopup.Instance.Hide()
            ),
            (
                "shop-helmet",
                static () => ShowOffer(ShopContentType.HelmetPack, ShopHelpers.GetHelmetsStoreItem(false)[2]),
                static () => ShopPopup.Instance.Hide()
            ),
            ("shop-part", static () => ShowOffer(0, TileType.DailyPart), static () => ShopPopup.Instance.Hide()),
            (
                "shop-league",
                static () => ShowOffer(ShopContentType.LeaguePack, Store.QuorStoreManager.Instance.GetStoreItem("kivo.offer.league.6")!),
                static () => ShopPopup.Instance.Hide()
            ),
            ("shop-year", static () => SeasonPassHelper.OpenShopPopUpForYearPass(PassGifts.Pass), static () => ShopPopup.Instance.Hide()),
            (
                "shop-holiday-pack",
                static () => ShowOffer(ShopContentType.ChristmasPack, Store.QuorStoreManager.Instance.GetStoreItem("kivo.offer.holidays")!),
                static () => ShopPopup.Instance.Hide()
            ),
            (
                "shop-gift",
                static () => ShopPopup.Instance.ShowForSeasonPass(ShopContentType.CarPack, ShopHelpers.GetCarStoreItems()[3], null),
                static () => ShopPopup.Instance.Hide()
            ),
            (
                "shop-discounts",
                static () =>
                    DiscountManager.Instance.DisplayFullscreenDiscountMessage([
                        Discount("kivo.offer.tickets.large"),
                        Discount("kivo.offer.tickets.medium"),
                    ]),
                static () => FullscreenMessageManager.Instance.CloseMessage()
            ),
            (
                "shop-holidays",
                static () => ShowOffer(ShopContentType.ChristmasPass, Store.QuorStoreManager.Instance.GetStoreItem("HOLIDAYPASS")!),
                static () => ShopPopup.Instance.Hide()
            ),
            (
                "shop-points",
                static () => ShowOffer(ShopContentType.ResourcePack, Store.QuorStoreManager.Instance.GetStoreItem("kivo.points.medium")!),
                static () => ShopPopup.Instance.Hide()
            ),
            ("shop-money", static () => Menu.ShopPanel!.ShowSection(ShopSectionCategory.CurrencyTab), null),
            (
                "shop-pack",
                static () => Menu.ShopPanel!.Tabs[0].GetShopTilesByType(TileType.PartPack)[2].OnInfoButtonClicked(),
                static () => ShopPopup.Instance.Hide()
            ),
            (
                "shop-pass",
                static () =>
                    SeasonPassHelper.OpenShopPopUpForSeasonPass(
                        ShopOffersManager.Instance.CurrentOffers().OfType<SeasonPassOffer>().Last().SeasonUId
                    ),
                static () => ShopPopup.Instance.Hide()
            ),
            ("cash-shop", static () => CashShopManager.Instance.DisplayCashShop(), static () => CashShopManager.Instance.HideCashShop()),
            (
                "cash-shop-now",
                static () => CashShopManager.Instance.DisplayCashShop(CashShopCategory.Item),
                static () => CashShopManager.Instance.HideCashShop()
            ),
            (
                "close-up",
                static () => Scenes.FindComponent<GarageCloseUpPanel>(includeInactive: true)!.Open(),
                static () => BackButton.Instance.PerformBack()
            ),
            (
                "close-up-engine",
                static () =>
                {
                    // The panel is inactive until it is opened, so the search has to include
                    // inactive objects.
                    GarageCloseUpPanel panel = Scenes.FindComponent<GarageCloseUpPanel>(includeInactive: true)!;
                    panel.Open();
                    panel._closeUp.LookAtTarget(panel._cameraAnchor, new Vector3(-0.5f, 0f, -0.6f), 0.3f);
                    // Opens all covers found in the scene. Their opening time of 0.8 is shorter
                    // than the 1.2 s that Walk waits, so the picture shows them open.
                    foreach (Zorvik.Vehicle.PartOpener cover in Scenes.FindComponents<Zorvik.Vehicle.PartOpener>())
                        cover.OpenOverTime(0.8f);
                },
                static () => BackButton.Instance.PerformBack()
            ),
            ("player", static () => Menu.Header!.OnNicknameButtonPressed(), null),
            ("letters", static () => Write(Player._nicknameInputField), static () => Scenes.FindComponent<OnScreenKeyboard>()!.Close()),
            ("player-tracks", static () => Scenes.FindComponent<UIProfileTabs>()!.GoToTab(1), null),
            ("player-number", static () => Player.OnSelectorNumberClick(), null),
            ("player-helmet", static () => Player.OnSelectorHelmetClick(), null),
            ("player-flag", static () => Player.OnSelectorFlagClick(), static () => Player.OnClose()),
            ("settings-controls", static () => Settings(SettingsMenuCategory.ControlTab), null),
            ("settings-aids", static () => Settings(SettingsMenuCategory.AssistTab), null),
            ("settings-preferences", static () => Settings(SettingsMenuCategory.PreferencesTab), null),
            ("club-start", static () => OpenClub(), null),
            (
                "club",
                static () => global::SocialGameplay.SocialGameplayManager.Instance.Connect(Social.SocialType.Facebook, null),
                static () => Scenes.FindComponent<Social.ClubWindow>()!.OnNew()
            ),
            ("settings-club", static () => Settings(SettingsMenuCategory.PreferencesTab), null),
            (
                "settings-languages",
                static () => Settings(SettingsMenuCategory.LanguageTab),
                static () => Menu.MenuOptionPanel!.SettingsMenuPanel!.Hide()
            ),
            (
                "quit",
                static () => Scenes.FindComponent<QuitGamePopup>()!._root.SetActive(true),
                static () => Scenes.FindComponent<QuitGamePopup>()!.Hide()
            ),
            ("elite-season", static () => EliteLeaguePopups.Instance.RewardPopup.OpenSeasonEnd("2026-5", new(2, 7310, 14)), null),
            ("elite-prize", static () => EliteLeaguePopups.Instance.RewardPopup._resultPopup.Close(), null),
            (
                "elite-reset",
                static () => EliteLeaguePopups.Instance.RewardPopup._rewardPanel.Close(),
                static () => EliteLeaguePopups.Instance.RewardPopup.Close()
            ),
            (
                "elite-prizes",
                static () => EliteLeaguePopups.Instance.RewardPopup.OpenRewardDetailsPanelByLeagueIndex(1),
                static () => EliteLeaguePopups.Instance.RewardPopup.Close()
            ),
            (
                "elite-standings",
                static () => EliteLeaguePopups.Instance.LeaderboardPopup.OpenLeaderboard(),
                static () => EliteLeaguePopups.Instance.LeaderboardPopup.Close()
            ),
            (
                "new-season",
                static () => SeasonPopups.MakeCarConversion(PopupManager.Instance).Show(),
                static () => Scenes.FindComponent<NewSeasonCarConversionPopupWidget>()?.DeletePopup()
            ),
            (
                "level",
                static () =>
                    KivoXpLevelUpRewardsWidget.Instance.InitializeReward(3, default, new() { [Consumable.ResourcePoint] = 175 }, []),
                static () => KivoXpLevelUpRewardsWidget.Instance.OnCollectButtonClick()
            ),
            ("search", static () => Menu.StartDuel(), static () => (Menu.CurrentPanel as MainMenuMatchMakerPanel)?.OnCancelButtonPressed()),
        ];

        /// <summary>
        /// The garage page has to be open for this and for the two panels below. They are picked by
        /// their place in _subPanels and cast, so another order of the sub-panels would make the
        /// casts fail.
        /// </summary>
        private static CustoPanelPreviewer Cars => Scenes.FindComponent<CustoPanelPreviewer>()!;
        private static StickerCustoPanel Stickers => (StickerCustoPanel)Cars._subPanels[1];
        private static MainLiveryCustoPanel Livery => (MainLiveryCustoPanel)Cars._subPanels[0];
        private static ChristmasCalendar Holidays => Scenes.FindComponent<ChristmasCalendar>()!;

        /// <summary>Shows the calendar with some open and some closed doors. With the pass, some gifts have been collected.</summary>
        private static void ShowOpenedDoors(bool hasPass)
        {
            Kivo.Player.KivoPlayerProfile player = Kivo.Player.KivoPlayerProfile.Current!;
            // Turns each day into a pair of its date and a number from GetGifts. The query runs
            // only when string.Join reads it below, which is still before SetFromJSON changes the
            // profile that it reads from.
            IEnumerable<string> days = player.ChristmasPassProfile.Days.Select((day, i) => $"\"{day.Date:yyyy-MM-dd}\": {GetGifts(i)}");
            player.ChristmasPassProfile.SetFromJSON(
                JSONNode.Parse($"{{ \"{Keys.Player.ChristmasPassProfile.Value}\": {{ {string.Join(", ", days)} }} }}")
            );
            // Adds the pass to the inventory as if it came from the store. Without the pass the
            // inventory is left as it is.
            if (hasPass)
                player.KivoInventoryProfile.SetFromJSON(JSONNode.Parse("""{ "inventory": { "Store": [{ "HOLIDAYPASS": 1 }] } }"""));
            Holidays.Show();

            int GetGifts(int day)
            {
                // With the pass, days 8, 9 and 11 give 2, while day 10 gives 1 because it is a
                // multiple of five. Without it those three days give 0. From day 12 on, only the
                // multiples of five give 1 and the others 0. Days count from 0.
                if (day < 8 || day % 5 == 0)
                    return 1;
                return day < 12 && hasPass ? 2 : 0;
            }
        }

        /// <summary>Shows a gift to a player without the pass.</summary>
        private static void ShowGift()
        {
            // Picture, title and quantity all come from the first day of the calendar, so they fit
            // together. The popup is opened directly, without opening a door, and the profile
            // stays unchanged.
            Kivo.Player.KivoChristmasPassProfile pass = Kivo.Player.KivoPlayerProfile.Current!.ChristmasPassProfile;
            KivoRewardFeedbackManager.Instance.ShowSpecialReward(
                SpecialRewardType.Custom,
                pass.GetDaySprite(0),
                pass.GetDayTitleText(0),
                pass.GetDayQuantity(0),
                "COMMON_SEE_OFFER",
                callback: null
            );
        }

        private static void ShowContestRewards()
        {
            Rewards.RewardMessageManager messages = Rewards.RewardMessageManager.Instance;
            // Queues three rewards before any is shown: rank 1 with 300 points, rank 2 with 200
            // and rank 3 with 100, for three consecutive events. ShowRewards is called once, after
            // the queue is filled.
            for (int i = 0; i < 3; i++)
            {
                messages.EnqueueReward(
                    new RewardListEvent
                    {
                        Event = SeriesIds.MapContests + i,
                        Rank = i + 1,
                        DeliveryType = RewardDeliveryType.Daily,
                        Rewards = { new Reward(Consumable.ResourcePoint, 300 - 100 * i) },
                    }
                );
            }
            messages.ShowRewards();
        }

        /// <summary>Shows a finished mission, one in progress, a daily mission, and the mission of the best league.</summary>
        private static void ShowMissions()
        {
            // Changes the missions step by step and shows them at the end. GiveCups comes first
            // since it also opens the duel page. The mission at place 1 must exist, as it is the
            // one that gets finished.
            Kivo.Missions.KivoMissionsManager missions = Kivo.Missions.KivoMissionsManager.Instance!;
            GiveCups(6000, league: 5);
            Kivo.Player.KivoPlayerProfile.Current!.Ranking.SetLeague(0);
            missions.SetPersistentMissionProgression(4);
            missions.CurrentMissions[1]!.ForceFinishMission();
            // CreateMissingDailyMissions fills empty places, so two are cleared first. A mission
            // is deactivated before its place is set to null, as the reference is gone afterwards.
            // Places that are already empty are left alone.
            foreach (int place in new[] { 2, 3 })
                if (missions.CurrentMissions[place] is { } former)
                {
                    missions.DeactivateMission(former);
                    missions.CurrentMissions[place] = null;
                }
            missions.CreateMissingDailyMissions();
            // The missions page is already open from the stop before. Going through the duel page
            // makes the menu open it anew, with the changed missions.
            Menu.OpenPage(MainMenuPage.Duel);
            Menu.OpenPage(MainMenuPage.Challenges);
        }

        /// <summary>
        /// Asks for confirmation of the third event of the cup, so the cup needs at least three.
        /// The callback is empty: confirming has no effect here.
        /// </summary>
        private static void ShowJoinPopup() =>
            GPEventJoinPopup.Instance.ConfirmPrice(
                GPEventHelper.GetEventDescription<GPEventDescription>(Cup.GPEventDescriptionUIDs[2])!,
                3,
                static () => { }
            );

        /// <summary>Shows the events of another day.</summary>
        private static void ShowEvents(TimeSpan offset)
        {
            // The offset counts from the present, so TimeSpan.Zero returns to it. If a season ends
            // in 5 days, "events-results" passes 7 days and shows the events as they are two days
            // after its end. The clock moves before the pages are opened, and the duel page comes
            // in between so that the events page is built again.
            WholeGame.MoveClock(offset);
            Menu.OpenPage(MainMenuPage.Duel);
            Menu.OpenPage(MainMenuPage.Event);
        }

        /// <summary>Shows rewards of which the middle one is only for owners of the season pass.</summary>
        private static void ShowPassRewards()
        {
            // Marks the rewards of the second condition, so the first grand prix of the season
            // needs at least two conditions. The marks are set on the reward objects of the
            // description itself and stay there when the popup closes; they must be set before the
            // button opens it.
            GPEventUISeasonCalendarItem card = Season.Calendar.Items.First();
            foreach (GPEventReward reward in card.GrandPrix!.GPEventRewardsWithCondition[1].Rewards)
                reward._isSeasonPassExclusive = true;
            card.OnRewardsButtonClick();
        }

        /// <summary>Opens a page that no button leads to, because the season's page shows the same.</summary>
        private static void ShowSeasonRanks() =>
            RanksPage.AddSeason(Menu.GPEventPanel!).Open(Menu.GPEventPanel!, Menu.GPEventPanel!.CurSeasonAgent);

        /// <summary>A season that ends and has rewards, unlike the endless season.</summary>
        private static GPEventSeasonDescription Cup =>
            (GPEventSeasonDescription)GPEventManager.Instance.ActiveSeasonAgents[1].ContentDescription!;

        /// <summary>
        /// Can be used only while the menu has its event panel. Stops such as "season-rank" also
        /// expect that an earlier stop has opened the season's page.
        /// </summary>
        private static GPEventUISeasonSubPanel Season => Menu.GPEventPanel!.Season;

        /// <summary>
        /// Index 1 is the second grand prix of the catalog. The stops for points, series and
        /// rewards all use it, so the progress given in one of them belongs to the event shown in
        /// the next.
        /// </summary>
        private static GPEventDescription GrandPrix(int place) =>
            GPEventManager.Instance.SeasonalContentCatalog.GetContentDescriptions<GPEventDescription>()[place];

        /// <summary>Shows points that count up, as after a session.</summary>
        private static void RunPoints(int from, int to)
        {
            GPEventDescription grandPrix = GrandPrix(1);
            var profile = new GPEventProfile();
            // The same profile is filled twice, so that it goes from the first number of points to
            // the second, here from 8,400 to 33,600. A new profile with only the final points
            // would have no earlier value to count up from. The best points stay at the first
            // number in both passes.
            foreach (int points in new[] { from, to })
            {
                profile.SetFromJSON(
                    JSONNode.Parse(
                        $$"""{"seasonalContentDescriptionUID":{{grandPrix.UniqueID}},"points":{{points}},"bestPoints":{{from}}}"""
                    )
                );
            }
            GPEventManager.Instance.AddProfileIfMissing(profile);
            Menu.GPEventPanel!.OpenSeriesSubPanel(grandPrix);
        }

        private static void ShowDriven()
        {
            GPEventDescription grandPrix = GrandPrix(1);
            // The sessions of all series in one row. The JSON below uses the first for series 1
            // and the next two for series 2, so the grand prix needs at least three sessions,
            // divided in that way.
            int[] sessions = [.. grandPrix.GPEventSeries.SelectMany(static serie => serie.SessionUIDs)];
            // A reward of 40 resource points in the form that the server sends. It goes into
            // series 1 as not yet consumed, which gives "series-reward" something to show; series
            // 2 gets none.
            string prize = Servers
                .Rewards.Describe(new Zorvik.Network.RewardPack { ResourcePoints = 40 }, "1", Servers.Rewards.GrandPrix)
                .ToJsonString();
            var profile = new GPEventProfile();
            // The points have to add up by hand: 8,700 in series 1, and 8,100 + 10,100 = 18,200 in
            // series 2, together 26,900 for the event. If one session changes, its series and both
            // totals of the event must follow.
            profile.SetFromJSON(
                JSONNode.Parse(
                    $$"""
                    {"seasonalContentDescriptionUID":{{grandPrix.UniqueID}},"points":26900,"bestPoints":26900,"completed":true,"series":[
                    {"serieId":1,"locked":false,"completed":true,"points":8700,"sessionUID":{{sessions[0]}},"sessions":[{"UID":{{sessions[
                        0
                    ]}},"type":"Time","hasScored":true,"locked":false,"score":1031000000,"bestScore":1028000000,"points":8700}],"rewards":{"consumed":false,"rewards":[{{prize}}]} },
                    {"serieId":2,"locked":false,"completed":true,"points":18200,"position":4,"sessionUID":{{sessions[2]}},"sessions":[
                    {"UID":{{sessions[
                        1
                    ]}},"type":"Rank","hasScored":true,"locked":false,"score":3,"bestScore":3,"subScore":3110000000,"bestSubScore":3110000000,"points":8100},{"UID":{{sessions[
                        2
                    ]}},"type":"Rank","hasScored":true,"locked":false,"score":2,"bestScore":2,"subScore":3098000000,"bestSubScore":3074000000,"points":10100}]}]}
                    """
                )
            );
            // The profile is handed to the manager before the page opens, because the page is
            // given only the description.
            GPEventManager.Instance.AddProfileIfMissing(profile);
            Menu.GPEventPanel!.OpenSeriesSubPanel(grandPrix);
        }

        private static GPEventSeasonProfile Ended(int points)
        {
            // Builds a finished season from a single event, apart from the player's own profile.
            // "season-result" passes 9,800 points for the panel without a reward, and
            // "season-prize" 241,800 for the one with a reward.
            var profile = new GPEventSeasonProfile();
            profile.SetFromJSON(JSONNode.Parse($$"""{"tier":0,"pointsArray":[{"eventUID":1,"value":{{points}}}]}"""));
            return profile;
        }

        private static void ShowReachedTier()
        {
            // The popup gets a profile made only for this call, with nothing but a tier, so the
            // player's season remains as it was.
            var profile = new GPEventSeasonProfile();
            profile.SetFromJSON(JSONNode.Parse("""{"tier":0}"""));
            GPEventSeasonTierChangePopup.Instance.TryShow(GPEventManager.FindSeason(SeriesIds.GrandPrixSeason), profile);
        }

        /// <summary>
        /// Valid only while the research page is the current panel; on another page the cast fails.
        /// That is why the stops from "research" to "found" stay together without opening another
        /// page.
        /// </summary>
        private static RnDMenu Research => (RnDMenu)Menu.CurrentPanel!;

        /// <summary>Holds a part from the inventory over the deck.</summary>
        private static void CarryPart()
        {
            PerformancePartUIManager cards = PerformancePartUIManager.Instance;
            // The sibling index is the order under the parent object, so this picks the part that
            // stands first there, whatever the order of the list. Its socket must hold a part.
            cards.PressPart(Research.InventoryPanel.Sockets.OrderBy(static socket => socket.Transform.SiblingIndex).First().PartUI!);
            // With the part picked up, selecting a socket of the deck brings the card there
            // without putting it down. The close action returns it to the inventory.
            EventSystem.Current!.Select(Research.Deck.Sockets[5].SceneObject);
        }

        private static void ImprovePart()
        {
            // Goes through the real upgrade: the first call opens the menu for the card, and the
            // click below confirms. First throws if no card in the deck can be upgraded, so the
            // deck depends on the parts that Walk adds at the start.
            Research.Deck.Parts.First(static card => card.Part!.IsUpgradable()).HandleUpgrade();
            RnDUpgradeMenu.Instance.OnUpgradeClicked();
        }

        private static void RecycleCopies()
        {
            // Needs a card with at least one copy, as First throws otherwise. Like ImprovePart, it
            // opens the menu and then confirms in it, so the picture shows the result and not the
            // question.
            Research.Deck.Parts.First(static card => card.Part!.PartCount > 0).HandleRecycle();
            RnDRecycleMenu.Instance.OnRecycleClicked();
        }

        /// <summary>
        /// Counts from 0: the stop "blueprint" uses the second slot and "hurry" the first.
        /// </summary>
        private static ResearchSlotUI Place(int number) => ResearchManagerUI.Instance._slotUIs[number];

        private static PlayerProfilePanel Player => Scenes.FindComponent<PlayerProfilePanel>()!;

        /// <summary>Opens the on-screen keyboard, as with a gamepad.</summary>
        private static void Write(TextField field)
        {
            // The field enters editing before the keyboard opens on it, as it would when a player
            // selects it.
            field.BeginEdit();
            Scenes.FindComponent<OnScreenKeyboard>()!.Open(field);
        }

        private static void LeavePaintShop()
        {
            // Closes what the paint stops have opened. They leave the shop open from one to the
            // next, and only the last, "paint-nose", calls this.
            BackButton.Instance.PerformBack();
            BackButton.Instance.PerformBack();
        }

        /// <summary>Sets the player's cups and league, and shows them on the duel page.</summary>
        private static void GiveCups(int cups, int league)
        {
            // A lower number is a better league: 0 is the best, and 9 is what the stops reset to.
            // The values are set before the duel page opens, so it is built with them.
            Kivo.Player.KivoPlayerRanking ranking = Kivo.Player.KivoPlayerProfile.Current!.Ranking;
            ranking.LeagueTier = league;
            ranking.CupsPoints = cups;
            Menu.OpenPage(MainMenuPage.Duel);
            // Old and new league are the same here, and no new highest league is claimed. The
            // display therefore updates without being told of a rise or fall.
            Scenes.FindComponent<LeagueProgressionDisplay>()!.OnLeagueTierChanged(league, league, newHighestLeague: false);
        }

        /// <summary>Opens the shop as on a player's first day in a league.</summary>
        private static void OpenShop(int league)
        {
            // Must come before the offers are set up again, because they should follow the new
            // league. It also leaves the duel page open, so the shop is opened anew below.
            GiveCups(0, league);
            KivoShopProfile shop = Kivo.Player.KivoPlayerProfile.Current!.ShopProfile;
            // Writes the profile's present dates and daily slots back unchanged, and only sets the
            // end of the league's promotion to one day from now. Everything is read from the
            // profile before SetFromJSON replaces it.
            JSONNode today = new JSONClass
            {
                [Keys.DailyPack.NextUpdate.Value] = WriteDate(shop.NextUtcUpdate),
                [Keys.Purchase.LatestDailyGiftVIPDate.Value] = WriteDate(shop.LatestDailyGiftVIPDate),
                [Keys.League.LeaguePromoEndDate.Value] = WriteDate(DateTime.UtcNow.AddDays(1)),
                [Keys.DailyPack.FreeDailySlot.Value] = Write(shop.FreeShopDailySlot!),
                [Keys.DailyPack.DailyPartSlots.Value] = new JSONArray([Write(shop.FirstShopDailySlot!), Write(shop.SecondShopDailySlot!)]),
            };
            shop.SetFromJSON(new JSONClass { [Keys.Player.ShopProfile.Value] = today });
            // The offers are rebuilt from the changed profile before the page opens, and the packs
            // of the first tab are refreshed once it is there.
            ShopOffersManager.Instance.InitOffers();
            Menu.OpenPage(MainMenuPage.Shop);
            Menu.ShopPanel!.Tabs[0].RefreshPacks();

            // Gives milliseconds since 1970. Without the UTC mark, a date of unspecified kind
            // would be read as local time: on a machine at UTC+2 the result would be two hours, or
            // 7,200,000 ms, too early.
            static JSONNode WriteDate(DateTime date) =>
                JSONNode.Text(new DateTimeOffset(DateTime.SpecifyKind(date, DateTimeKind.Utc)).ToUnixTimeMilliseconds());
            // The reverse of what the profile reads: item, index and rarity, all as text. The
            // slots must already be filled, as OpenShop passes them on without a check.
            static JSONNode Write(ShopDailySlot slot) =>
                new JSONClass
                {
                    [Keys.Purchase.Item.Value] = slot.ItemId,
                    [Keys.Index.Value] = JSONNode.Text(slot.Index),
                    [Keys.RnD.Rarity.Value] = $"{slot.Rarity}",
                };
        }

        /// <summary>Opens the club as if the player had joined a host.</summary>
        private static void OpenClub()
        {
            // The invitation has to be in place before the manager is initialised, so that it
            // starts with a host to join.
            Social.Club.Invitation = new Zorvik.Network.ServerInvitation("192.168.0.7", 27750, "00112233445566778899aabbccddeeff");
            SocialGameplay.SocialGameplayManager.Instance.InitializeManager();
        }

        private static void Settings(SettingsMenuCategory page)
        {
            // The panel is shown first and then switched to the page. It stays open after each
            // settings stop; only "settings-languages" hides it.
            SettingsMenuPanel panel = Menu.MenuOptionPanel!.SettingsMenuPanel!;
            panel.Show();
            panel.ShowPanel(page);
        }

        protected override void OnFirstFrame() => StartRoutine(Walk());

        private IEnumerator Walk()
        {
            // When pictures are saved, the screen stays covered while pages open and close, and
            // SavePageScreenshot uncovers it for a moment. Without a folder someone is watching,
            // so nothing is covered.
            Camera.IsScreenCovered = _folder is not null;
            while (!WholeGame.IsOpen<Zorvik.Common.MainMenu.MainMenu>())
                yield return null;
            yield return new WaitSeconds(1.5f);
            bool isKnown = false;
            WholeGame.Change(SomeParts.AddParts);
            // The added parts reach the game only with an updated profile. The walk waits for the
            // answer, since the research stops need those parts.
            RequestHelper.Instance.PerformUpdatePlayerProfile(GameManager.Instance.PlayerProfile!, _ => isKnown = true);
            while (!isKnown)
                yield return null;
            foreach (string language in _languages)
            {
                // The language isn't saved, so the setting stored for the player stays the same
                // after the run.
                LanguageManager.Instance.ChangeLanguage(language, save: false);
                // Skip everything after the last selected page.
                int last = _chosenPages is null
                    ? _stops.Length - 1
                    : Array.FindLastIndex(_stops, static stop => _chosenPages.Contains(stop.Name));
                // With MENU_ONLY="duel leagues" the last index is 2, so the first three stops run,
                // including "league-dot" between them. Earlier stops run because later ones may
                // build on them. If no name matches, the index is -1 and the slice is empty.
                foreach ((string name, Action open, Action? close) in _stops[..(last + 1)])
                {
                    // True only if there is a selection and it lacks this page; without a
                    // selection the comparison is with null and nothing is skipped. A skipped stop
                    // runs neither action, so with MENU_FAST the selection must also name the
                    // stops that a page builds on, such as "season" for "season-rank".
                    if (_isFast && _chosenPages?.Contains(name) == false)
                        continue;
                    open();
                    yield return new WaitSeconds(name == "film" ? CinematicSeconds : 1.2f);
                    // Here null counts as selected, so all pages are saved if none were chosen.
                    // Stops that run only to prepare a later one are opened but not saved.
                    if (_folder is not null && _chosenPages?.Contains(name) != false)
                        yield return SavePageScreenshot($"{name}-{language}");
                    close?.Invoke();
                    // Leaves the closed page a moment to disappear before the next one opens.
                    yield return new WaitSeconds(0.2f);
                }
            }
            Camera.IsScreenCovered = false;
            // Comes after the cover is removed, because it makes the scene's own screenshot due.
            _isDone = true;
        }

        private static IEnumerator SavePageScreenshot(string name)
        {
            // Two frames pass after uncovering, so that the page has been drawn before the capture
            // at the end of the next frame. The cover then returns for the following pages. A page
            // and language give a name such as "duel-fra.png"; the folder must exist already.
            Camera.IsScreenCovered = false;
            yield return null;
            yield return null;
            yield return WaitEndOfFrame.Instance;
            File.WriteAllBytes(Path.Combine(_folder!, $"{name}.png"), Screen.Capture().EncodePng());
            Camera.IsScreenCovered = true;
        }
    }
}
