using Zorvik.Assets.Screens.Rewards;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Elite.UI;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>
/// Shows the result, the reward and the player's new league at the end of an elite season. Also lists the season rewards of each tier.
/// </summary>
internal sealed class EliteSeasonWindow : IMenuArea
{
    private const float EmblemWidth = 360f;
    private const float EmblemHeight = 270f;
    private const float ButtonBottom = 56f;

    public static void AddTo(MenuParts menu) => Add(menu.Level, menu.Popups);

    /// <param name="level">The object that gets the component through which other code finds the popups.</param>
    public static EliteLeaguePopups Add(SceneObject level, Component popups)
    {
        EliteLeagueRewardPopup popup = RewardPopups.MakeStage<EliteLeagueRewardPopup>(popups, "Elite season", out UiRect stage);
        popup._type = PopupType.EliteLeagueReward;
        popup._resultPopup = AddResult(stage);
        popup._rewardPanel = AddReward(stage);
        popup._resetPanel = AddReset(stage);
        popup._noRewardPopup = AddNoReward(stage);
        popup._detailsPopup = AddDetails(stage);
        var all = level.AddComponent<EliteLeaguePopups>();
        all._rewardPopup = popup;
        all._leaderboardPopup = EliteBoardWindow.Add(popups);
        return all;
    }

    private static T Step<T>(UiRect stage, string name, out UiRect place)
        where T : Component, new()
    {
        place = UiKit.Box(stage, name).Fill();
        place.SceneObject.SetActive(false);
        return place.SceneObject.AddComponent<T>();
    }

    private static Label AddCaption(UiRect place, string text) =>
        UiKit
            .Text(place, UiStyle.Heading, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.TopCenter, 0f, -64f, 1400f, 56f)
            .WithText(text);

    private static Label Title(UiRect place) =>
        UiKit.Fit(UiKit.Text(place, UiStyle.Title, "", alignment: UiAnchor.MiddleCenter)).At(UiAnchor.TopCenter, 0f, -118f, 1600f, 104f);

    private static Label Line(UiRect place, TypeStyle style, float top, Color? color = null) =>
        UiKit.Fit(UiKit.Text(place, style, "", color, UiAnchor.MiddleCenter)).At(UiAnchor.TopCenter, 0f, -top, 1500f, style.Size * 1.4f);

    private static Image Emblem(UiRect place, float top)
    {
        Image emblem = UiKit.Shape(place, null, Color.White, "Emblem").At(UiAnchor.TopCenter, 0f, -top, EmblemWidth, EmblemHeight);
        emblem.KeepsAspectRatio = true;
        return emblem;
    }

    private static HorizontalLayout Buttons(UiRect place) =>
        UiKit.Row(place, UiStyle.Gap, UiAnchor.MiddleCenter).At(UiAnchor.BottomCenter, 0f, ButtonBottom, 1200f, UiStyle.ButtonHeight);

    private static ButtonClassic Button(HorizontalLayout row, string text, Action pressed, bool isMain = false) =>
        UiKit.Button(row, "", isMain).Sized(UiStyle.ButtonWidth, UiStyle.ButtonHeight).OnClick(pressed).WithText(text);

    private static EliteResultPopup AddResult(UiRect stage)
    {
        var result = Step<EliteResultPopup>(stage, "Result", out UiRect place);
        AddCaption(place, "ELITE_SEASON_OVER");
        result._headerTitleText = Title(place).WithText("ELITE_MONTH").Localized();
        result._leagueTierIcon = Emblem(place, 262f);
        result._leagueTierSprites = EliteEmblems.All;
        result._leagueTierText = Line(place, UiStyle.WindowTitle, 548f).WithText("LEAGUES_TIER").Localized();
        HorizontalLayout facts = UiKit.Row(place, UiStyle.Gap, UiAnchor.MiddleCenter).At(UiAnchor.TopCenter, 0f, -650f, 1200f, 150f);
        // The title already contains the month.
        result._leagueDateText = Fact("ELITE_SEASON", UiStyle.Action);
        result._leagueDateText.Transform.Parent!.SceneObject.SetActive(false);
        result._rankText = Fact("ELITE_PLACE", new TypeStyle(UiStyle.Digits, 60f));
        result._cupPointsText = Fact("ELITE_CUPS", new TypeStyle(UiStyle.Digits, 60f));
        result._leagueRewardText = Line(place, UiStyle.Action, 830f, UiStyle.Gold).WithText("ELITE_PRIZE_WAITS").Localized();
        HorizontalLayout buttons = Buttons(place);
        Button(buttons, "SEASON_QUESTIONS", result.OpenHelp);
        result._closeButton = Button(buttons, "GP_CONTINUE", result.Close, isMain: true);
        return result;

        Label Fact(string name, TypeStyle style)
        {
            Image ground = UiKit.Panel(facts, UiStyle.Raised, UiStyle.Slant, name: name).Sized(340f, 150f);
            UiKit
                .Text(ground, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleCenter)
                .At(UiAnchor.TopCenter, 0f, -12f, 280f, 32f)
                .WithText(name);
            Label value = UiKit.Text(ground, style, "", alignment: UiAnchor.MiddleCenter).At(UiAnchor.BottomCenter, 0f, 12f, 280f, 92f);
            return UiKit.Fit(value);
        }
    }

    private static EliteRewardPanel AddReward(UiRect stage)
    {
        var reward = Step<EliteRewardPanel>(stage, "Reward", out UiRect place);
        reward._glowAnimation = UiKit
            .Shape(place, null, UiStyle.Gold.WithAlpha(0.1f), "Glow")
            .At(UiAnchor.MiddleCenter, 100f, 0f, 420f, 1700f)
            .FadesInAndOut()
            .SceneObject;
        reward._glowAnimation.SetActive(false);
        reward._glowAnimation.GetComponent<Image>()!.Slant = UiStyle.Slant;
        AddCaption(place, "LEVEL_CONGRATULATIONS");
        reward._headerTitleText = Title(place);
        reward._rewardHeaderTitleText = Line(place, UiStyle.WindowTitle, 250f, UiStyle.Gold);
        // The result panel, which is shown first, already contains the cups.
        reward._rewardHeaderCupsText = Line(place, UiStyle.Plain, 330f, UiStyle.Muted);
        reward._rewardHeaderCupsText.SceneObject.SetActive(false);
        reward._headerString = Text("ELITE_PRIZE");
        reward._rewardHeaderString = Text("ELITE_PRIZE_TIER");
        reward._rewardPanel = TierPieces.AddCards(UiKit.Box(place, "Cards").At(UiAnchor.TopCenter, 0f, -400f, 1500f, 440f));
        reward._closeButton = UiKit.CloseCross(place, reward.Close);
        reward._collectRewardButton = UiKit
            .Button(Buttons(place), "", isMain: true)
            .Sized(UiStyle.ButtonWidth + 60f, UiStyle.ButtonHeight)
            .WithText("LEVEL_COLLECT");
        return reward;
    }

    private static EliteResetPanel AddReset(UiRect stage)
    {
        var reset = Step<EliteResetPanel>(stage, "New season", out UiRect place);
        AddCaption(place, "ELITE_NEW_SEASON");
        reset._leagueDateText = Title(place);
        reset._eliteTierIcon = Emblem(place, 290f);
        reset._leagueTierSprites = EliteEmblems.All;
        reset._eliteTierIconGo = reset._eliteTierIcon.SceneObject;
        UiRect league = UiKit.Box(place, "League").At(UiAnchor.TopCenter, 0f, -290f, EmblemHeight, EmblemHeight);
        LeagueMarkers.AddEmblem(league, UiStyle.Accent, 220f).Text = TextIcon.CUPS_POINTS;
        reset._leagueTierIconGo = league.SceneObject;
        reset._eliteLeagueResetInEliteText = Line(place, UiStyle.WindowTitle, 620f).WithText("ELITE_RESET_IN").Localized();
        reset._eliteLeagueResetOutEliteText = Line(place, UiStyle.WindowTitle, 620f).WithText("ELITE_RESET_OUT").Localized();
        reset._popupDescriptionText = UiKit
            .Paragraph(place, UiStyle.Plain, UiStyle.Muted, UiAnchor.TopCenter)
            .At(UiAnchor.TopCenter, 0f, -730f, 1400f, 90f)
            .WithText("ELITE_RESET")
            .Localized();
        Button(Buttons(place), "GP_CONTINUE", reset.Close, isMain: true);
        return reset;
    }

    private static GPEventNoRewardPanel AddNoReward(UiRect stage)
    {
        var panel = Step<GPEventNoRewardPanel>(stage, "No reward", out UiRect place);
        panel._eventTitleText = Title(place);
        panel._completedLocalizedText = Line(place, UiStyle.Heading, 330f, UiStyle.Good).WithText("ELITE_COMPLETED").Localized();
        panel._pointsText = Line(place, new TypeStyle(UiStyle.Digits, 96f), 420f);
        Line(place, UiStyle.Action, 620f, UiStyle.Muted).WithText("ELITE_NO_PRIZE");
        panel._closeButton = UiKit
            .Button(Buttons(place), "", isMain: true)
            .Sized(UiStyle.ButtonWidth, UiStyle.ButtonHeight)
            .WithText("GP_CONTINUE");
        return panel;
    }

    private static EliteRewardDetailPanel AddDetails(UiRect stage)
    {
        var details = Step<EliteRewardDetailPanel>(stage, "Prizes", out UiRect place);
        details._headerTitleText = Title(place);
        details._eliteRewardPopupTitle = Text("ELITE_PRIZE");
        details._eliteTierName = Text("LEAGUES_TIER");
        details._eliteRewardTitle = Text("ELITE_PRIZE_TIER");
        VerticalLayout column = UiKit.Column(place, UiStyle.Gap).At(UiAnchor.TopCenter, 0f, -290f, 1300f, 560f);
        HorizontalLayout tabs = UiKit.Row(column, 10f).Sized(height: 72f);
        tabs.ExpandsWidth = true;
        details._rankTabWidget = tabs.HoldRankTabs<EliteRankTabItem>(72f);
        Image ground = UiKit.Panel(column, UiStyle.Panel.WithAlpha(1f), name: "Prize").Sized(height: 400f);
        details._rewardHeaderTitleText = UiKit.Fit(UiKit.Text(ground, UiStyle.WindowTitle, "")).At(UiAnchor.TopLeft, 50f, -34f, 760f, 76f);
        UiKit
            .Fit(UiKit.Text(ground, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleRight))
            .At(UiAnchor.TopRight, -50f, -24f, 380f, 32f)
            .WithText("ELITE_FROM");
        details._rewardHeaderCupsText = UiKit
            .Text(ground, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, -50f, -58f, 380f, 50f);
        details._rewardList = UiKit
            .Box(ground, "Things")
            .At(UiAnchor.BottomLeft, 50f, 60f, 1200f, RewardRow.ItemHeight)
            .RewardList()
            .Fill();
        Button(Buttons(place), "GP_CONTINUE", details.Close, isMain: true);
        return details;
    }

    /// <summary>Returns the localized text with this ID, for a component that shows it later. Also records that the ID is used.</summary>
    internal static LocalizedString Text(string id)
    {
        UiKit.UsedTextIds.Add(id);
        return new LocalizedString(id);
    }
}
