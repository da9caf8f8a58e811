using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>A season with its four tabs: calendar, own rank, rewards and standings.</summary>
internal sealed class SeasonPage : IScreenTexts
{
    private const float Top = MenuHeader.Height + 20f;
    private const float TitleHeight = 72f;
    private const float Bottom = 76f;
    private const float InfosWidth = 400f;
    private const float CardWidth = 326f;
    private const float CardHeight = 640f;
    private const float PictureHeight = 196f;
    private const float Edge = 22f;
    private const float SmallButton = 58f;

    public static GameText[] Texts =>
        [
            new("GP_TAB_CALENDAR", "Calendar", "Calendrier", "Kalender", "Calendario", "Calendario"),
            new("GP_TAB_STANDINGS", "Standings", "Classement", "Rangliste", "Clasificación", "Classifica"),
            new("GP_TILE_JOIN", "Join", "Participer", "Teilnehmen", "Participar", "Partecipa"),
            new(
                "GP_FINISHED",
                "%%done%% of %%all%% finished",
                "%%done%% sur %%all%% terminés",
                "%%done%% von %%all%% beendet",
                "%%done%% de %%all%% terminados",
                "%%done%% di %%all%% conclusi"
            ),
            new("GP_TILE_IMPROVE", "Improve", "Améliorer", "Verbessern", "Mejorar", "Migliora"),
        ];

    public static GPEventUISeasonSubPanel Add(UiRect box, EventColorPalette palette, ContentOutput content)
    {
        UiRect place = UiKit.Box(box, "Season").Fill();
        var panel = place.SceneObject.AddComponent<GPEventUISeasonSubPanel>();
        Image mark = UiKit.Shape(place, null, UiStyle.Accent, "Mark").At(UiAnchor.TopLeft, UiStyle.Margin + 14f, -Top - 6f, 10f, 60f);
        mark.Slant = UiStyle.Slant;
        panel._seasonName = UiKit
            .Fit(UiKit.Text(place, UiStyle.WindowTitle, ""))
            .At(UiAnchor.TopLeft, UiStyle.Margin + 42f, -Top, 1100f, TitleHeight);
        panel._progress = UiKit
            .Text(place, UiStyle.Action, "", UiStyle.Gold, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, -UiStyle.Margin, -Top, 600f, TitleHeight)
            .WithText("GP_PROGRESS")
            .Localized();

        VerticalLayout column = UiKit.Column(place, 18f).Fill(UiStyle.Margin, Bottom, UiStyle.Margin, Top + TitleHeight + 12f);
        Tabs tabs = column.Tabs();
        panel._tabController = tabs.Controller;
        VerticalLayout calendar = tabs.Add("GP_TAB_CALENDAR", out TabPanelButton first);
        panel._calendarTabTitle = first.Localized();
        panel._panels =
        [
            AddCalendar(calendar, palette),
            AddRank(tabs.Add("GP_MY_RANK")),
            AddRewards(tabs.Add("GP_REWARDS"), content),
            AddStandings(tabs.Add("GP_TAB_STANDINGS")),
        ];

        Image header = UiKit
            .Shape(place, null, UiStyle.Ink.WithAlpha(0.82f), "Header")
            .At(UiAnchor.TopCenter, 0f, 0f, UiStyle.Width, MenuHeader.Height);
        UiKit.Text(header, UiStyle.WindowTitle, "", UiStyle.Gold, UiAnchor.MiddleCenter).Fill().WithText("GP_PAGE");
        UiKit
            .Button(header, "")
            .At(UiAnchor.MiddleRight, -UiStyle.Margin, 0f, 200f, 60f)
            .OnClick(panel.OnPushButtonBack)
            .WithText("COMMON_BACK");
        panel._seasonHeaderObject = header.SceneObject;
        panel._seasonHeaderObject.SetActive(false);

        Image blocker = UiKit.Shape(place, null, UiStyle.Ink.WithAlpha(0.4f), "Blocker").Fill();
        blocker.BlocksPointers = true;
        UiKit.Spinner(blocker, UiStyle.Gold).At(UiAnchor.MiddleCenter, 0f, 0f, 96f, 96f);
        panel._loadingPreventer = blocker.SceneObject;
        panel._loadingPreventer.SetActive(false);
        return panel;
    }

    private static GPEventUISeasonTabCalendar AddCalendar(VerticalLayout panel, EventColorPalette palette)
    {
        var tab = panel.SceneObject.AddComponent<GPEventUISeasonTabCalendar>();
        ScrollView view = UiKit.RowList(panel, out tab._itemRootLayout, 16f).FillsHeight();
        view.SceneObject.Name = "Row";
        tab._itemList = view.SceneObject;
        tab._leagueMinimumText = AddLock(panel);
        tab._noSeason = UiKit
            .Text(panel, UiStyle.Heading, "", UiStyle.Muted, UiAnchor.MiddleCenter)
            .Sized(height: 240f)
            .WithText("GP_NO_SEASON")
            .SceneObject;
        tab._noSeason.SetActive(false);
        // The card of the season itself, with its countdown, at the start of the row.
        tab._overviewSeasonTab = SeasonsPage.MakeHead(tab._itemRootLayout, palette, CardHeight);
        tab._overviewSeasonTab.SceneObject.SetActive(false);
        tab._seasonCalendarItemTemplate = MakeCard(tab._itemRootLayout, palette).AsTemplate();
        tab._midSeasonCalendarItemTemplate = MakePrize<GPEventUIMidSeasonCalendarItem>(tab._itemRootLayout).AsTemplate();
        tab._endSeasonCalendarItemTemplate = MakePrize<GPEventUIEndSeasonCalendarItem>(tab._itemRootLayout).AsTemplate();
        return tab;
    }

    private static GPEventUISeasonTabMyRank AddRank(VerticalLayout panel)
    {
        var tab = panel.SceneObject.AddComponent<GPEventUISeasonTabMyRank>();
        tab._leagueMinimumText = AddLock(panel);
        Image area = Ground(panel);
        tab._leaderboard = GrandPrixBoards.Season(UiKit.Column(area).Fill(16f, 16f, InfosWidth + UiStyle.Gap + 16f, 16f));
        // Players without a rank see a message and no tiers. The message also uses the space of the tiers.
        tab._leaderboard._emptyMessageText!.Fill(UiStyle.Margin, 0f, UiStyle.Margin - InfosWidth - UiStyle.Gap);
        VerticalLayout tiers = UiKit.Column(area, 16f).At(UiAnchor.TopRight, -16f, -50f, InfosWidth, 500f);
        tab._previousTier = TierPieces.AddInfos(tiers, "GP_TIER_ABOVE");
        tab._currentTier = TierPieces.AddInfos(tiers, "GP_TIER_OWN");
        tab._nextTier = TierPieces.AddInfos(tiers, "GP_TIER_BELOW");
        return tab;
    }

    private static GPEventUISeasonTabRewards AddRewards(VerticalLayout panel, ContentOutput content)
    {
        var tab = panel.SceneObject.AddComponent<GPEventUISeasonTabRewards>();
        tab._rankTabWidget = panel.RankTabs();
        tab._tier = TierPieces.Add(panel, content);
        UiKit.Button(tab._tier, "?").At(UiAnchor.BottomRight, -20f, 20f, 64f, 64f).OnClick(tab.OpenHelpSection);
        return tab;
    }

    private static GPEventUISeasonTabStandings AddStandings(VerticalLayout panel)
    {
        var tab = panel.SceneObject.AddComponent<GPEventUISeasonTabStandings>();
        tab._leagueMinimumText = AddLock(panel);
        tab._rankTabWidget = panel.RankTabs();
        tab._leaderboardUI = GrandPrixBoards.Season(UiKit.Column(Ground(panel)).Fill(16f, 16f, 16f, 16f));
        return tab;
    }

    /// <summary>Adds a background that keeps the names readable in front of the car.</summary>
    private static Image Ground(VerticalLayout panel) => UiKit.Panel(panel, UiStyle.Ink.WithAlpha(0.78f), name: "Ranks").FillsHeight();

    private static LocalizedRichText AddLock(VerticalLayout panel)
    {
        Label text = UiKit
            .Text(panel, UiStyle.Heading, "", UiStyle.Muted, UiAnchor.MiddleCenter)
            .Sized(height: 240f)
            .WithText("GP_SEASON_LOCKED");
        text.SceneObject.SetActive(false);
        return text.Localized();
    }

    private static GPEventUISeasonCalendarItem MakeCard(HorizontalLayout row, EventColorPalette palette)
    {
        const float buttons = 2f * Edge + UiStyle.ButtonHeight + SmallButton;
        Image ground = UiKit.Panel(row, UiStyle.Panel, throwsShadow: true, name: "Grand prix").Sized(CardWidth, CardHeight);
        var card = ground.SceneObject.AddComponent<GPEventUISeasonCalendarItem>();
        card._eventColorPalette = palette;
        card._flare = UiKit.Shape(ground, UiShapes.Outline, UiStyle.Accent, "Flare").Fill(-5f, -5f, -5f, -5f).SceneObject;
        card._flare.SetActive(false);
        Image picture = UiKit.Shape(ground, null, Color.White, "Track").At(UiAnchor.TopLeft, 0f, 0f, CardWidth, PictureHeight);
        picture.Covers = true;
        card._picture = ground.SceneObject.AddComponent<AsyncSpriteLoader>();
        card._picture._image = picture;
        card._picture._animationSprite = UiKit.Spinner(picture, UiStyle.Muted).At(UiAnchor.MiddleCenter, 0f, 0f, 56f, 56f).SceneObject;
        card._greyFilterImage = UiKit
            .Shape(ground, null, UiStyle.Ink.WithAlpha(0.62f), "Closed")
            .At(UiAnchor.TopLeft, 0f, 0f, CardWidth, PictureHeight);
        card._blueFilterImage = UiKit
            .Shape(ground, null, UiStyle.Sky.WithAlpha(0.3f), "Soon")
            .At(UiAnchor.TopLeft, 0f, 0f, CardWidth, PictureHeight);
        Image strip = UiKit.Shape(ground, null, UiStyle.Accent, "Strip").At(UiAnchor.TopLeft, 0f, -PictureHeight, CardWidth, 8f);
        card._colorableItems = [strip];
        card._location = ground.SceneObject.AddComponent<LocationWidget>();
        card._location._flagImage = UiKit
            .Shape(ground, null, Color.White.WithAlpha(0f), "Flag")
            .At(UiAnchor.TopLeft, Edge - 4f, -18f, 48f, 32f);

        card._regularTooltipImage = UiKit
            .Panel(ground, UiStyle.Accent, UiStyle.Slant, name: "Now")
            .At(UiAnchor.TopRight, -12f, -16f, 104f, 38f);
        card._regularTooltip = card._regularTooltipImage.SceneObject;
        card._regularTooltipText = UiKit.Text(card._regularTooltipImage, UiStyle.Small, "", alignment: UiAnchor.MiddleCenter).Fill();

        card._title = Line(UiStyle.Action, PictureHeight + 24f, 44f, UiStyle.Text);
        card._location._locationText = Line(UiStyle.Small, PictureHeight + 66f, 32f, UiStyle.Muted);
        card._date = Line(UiStyle.Small, PictureHeight + 98f, 32f, UiStyle.Muted);
        card._sessions = ground.SceneObject.AddComponent<DynamicPointProgressBar>();
        card._sessions._pointsParent = UiKit.Row(ground, 10f).At(UiAnchor.TopLeft, Edge, -PictureHeight - 146f, 160f, 20f).UiRect;
        card._sessions._pointImageTemplate = UiKit.Shape(ground, UiShapes.Disc, UiStyle.Text, "Session").Sized(18f, 18f).AsTemplate();
        card._sessions._currentColor = UiStyle.Good;
        card._sessions._addedPointsColor = UiStyle.Gold;
        card._sessions._emptyColor = UiStyle.Line;

        UiRect points = UiKit.Box(ground, "Points").At(UiAnchor.TopLeft, Edge, -PictureHeight - 178f, CardWidth - 2f * Edge, 50f);
        card._pointsContainer = points.SceneObject;
        card._pointsText = UiKit.Fit(UiKit.Text(points, UiStyle.Number, "", UiStyle.Gold)).Fill(right: 90f);
        card._completion = UiKit.Text(points, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleRight).Fill(left: 180f);
        card._contentCountdown = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Small, "", UiStyle.Gold, UiAnchor.MiddleCenter))
            .At(UiAnchor.BottomCenter, 0f, buttons + 8f, CardWidth - 2f * Edge, 32f)
            .WithText("GP_STARTS")
            .Localized();

        card._leagueText = UiKit
            .Text(ground, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, buttons + 8f, CardWidth - 2f * Edge, 32f)
            .WithText("MENU_LEAGUE")
            .Localized();
        card._leagueInfoObject = UiKit
            .Text(ground, UiStyle.Small, TextIcon.ICON_INFOS)
            .At(UiAnchor.BottomRight, -Edge, buttons + 8f, 40f, 32f)
            .SceneObject;

        card._rewardsButton = UiKit
            .Button(ground, "")
            .At(UiAnchor.BottomCenter, 0f, Edge + UiStyle.ButtonHeight + 14f, CardWidth - 2f * Edge, SmallButton)
            .OnClick(card.OnRewardsButtonClick)
            .WithText("GP_REWARDS");
        card._actionButton = UiKit
            .Button(ground, "", isMain: true)
            .At(UiAnchor.BottomCenter, 0f, Edge, CardWidth - 2f * Edge, UiStyle.ButtonHeight)
            .WithText("GP_TILE_JOIN");
        card._actionButtonLocalizedString = card._actionButton.Localized();
        card._seasonPassMark = UiKit
            .Text(card._actionButton, UiStyle.Heading, TextIcon.SEASON_PASS)
            .At(UiAnchor.MiddleLeft, 20f, 0f, 44f, 50f)
            .SceneObject;
        card._joinButtonString = new("GP_TILE_JOIN");
        card._resumeButtonString = new("GP_SEASON_RESUME");
        card._improveButtonText = new("GP_TILE_IMPROVE");
        card._unlockForPriceButtonText = new("GP_JOIN_ANSWER");
        LocalizedString[] usedTexts = [card._resumeButtonString, card._improveButtonText, card._unlockForPriceButtonText];
        foreach (LocalizedString said in usedTexts)
            UiKit.UsedTextIds.Add(said.Identifier);
        return card;

        Label Line(TypeStyle style, float down, float height, Color color) =>
            UiKit.Fit(UiKit.Text(ground, style, "", color)).At(UiAnchor.TopLeft, Edge, -down, CardWidth - 2f * Edge, height);
    }

    private static T MakePrize<T>(HorizontalLayout row)
        where T : GPEventUISpecialCalendarItem, new()
    {
        const float width = 280f;
        Image ground = UiKit.Panel(row, UiStyle.Panel, throwsShadow: true, name: "Prize").Sized(width, CardHeight);
        T card = ground.SceneObject.AddComponent<T>();
        UiKit.Shape(ground, null, UiStyle.Gold, "Strip").At(UiAnchor.TopLeft, 0f, -PictureHeight, width, 8f);
        UiKit
            .Text(ground, new TypeStyle(UiStyle.Display, 110f), "★", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.TopCenter, 0f, -20f, width, PictureHeight - 40f);
        card._title = Line(UiStyle.Action, 24f, 44f, UiStyle.Text);
        card._date = Line(UiStyle.Small, 66f, 32f, UiStyle.Muted);
        card._progress = Line(UiStyle.Plain, 112f, 40f, UiStyle.Text).WithText("GP_FINISHED").Localized();
        card._prize = Line(UiStyle.Action, 168f, 48f, UiStyle.Gold);
        UiKit
            .Button(ground, "")
            .At(UiAnchor.BottomCenter, 0f, Edge, width - 2f * Edge, SmallButton)
            .OnClick(card.OnRewardsButtonClick)
            .WithText("GP_REWARDS");
        return card;

        Label Line(TypeStyle style, float down, float height, Color color) =>
            UiKit.Fit(UiKit.Text(ground, style, "", color)).At(UiAnchor.TopLeft, Edge, -PictureHeight - down, width - 2f * Edge, height);
    }
}
