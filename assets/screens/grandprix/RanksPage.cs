using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The leaderboards of a grand prix and of a season.</summary>
internal static class RanksPage
{
    private const float Top = MenuHeader.Height + 20f;
    private const float ButtonWidth = 300f;
    private const float ButtonHeight = 64f;
    private const float Bottom = 76f;
    private const float CupSize = 120f;

    public static GPEventUILeaderboardSubPanel Add(UiRect box, ContentOutput content)
    {
        UiRect place = UiKit.Box(box, "Ranks").Fill();
        var panel = place.SceneObject.AddComponent<GPEventUILeaderboardSubPanel>();
        panel._headerSeasonBackgroundImage = UiKit.Shape(place, null, Color.Clear, "Season").Fill();
        panel._headerSeasonBackgroundImage.Covers = true;
        UiKit.Shape(place, null, UiStyle.Ink.WithAlpha(0.86f), "Shade").Fill();
        Image mark = UiKit.Shape(place, null, UiStyle.Accent, "Mark").At(UiAnchor.TopLeft, UiStyle.Margin + 14f, -Top - 6f, 10f, 60f);
        mark.Slant = UiStyle.Slant;
        panel._titleText = UiKit
            .Fit(UiKit.Text(place, UiStyle.WindowTitle, ""))
            .At(UiAnchor.TopLeft, UiStyle.Margin + 42f, -Top, 860f, 72f);
        panel._leagueLeaderboardLocalizedText = UiKit
            .Text(place, UiStyle.Action, "", UiStyle.Gold, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, -UiStyle.Margin - 2f * ButtonWidth - 70f, -Top, 220f, 72f)
            .WithText("MENU_LEAGUE")
            .Localized();
        panel._leagueText = new("MENU_LEAGUE");
        panel._eliteLeagueText = new("MENU_ELITE_LEAGUE");
        HorizontalLayout tabs = UiKit
            .Row(place, UiStyle.SmallGap, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, -UiStyle.Margin, -Top - 4f, 2f * ButtonWidth + UiStyle.SmallGap, ButtonHeight);

        VerticalLayout own = Side("Own rank");
        VerticalLayout best = Side("Best");
        panel._leaderboardMyRank = Select(own, "GP_MY_RANK", panel.OnPushButtonMyRank);
        panel._leaderboardTopRanks = Select(best, "GP_TOP_RANKS", panel.OnPushButtonTopRanks);
        panel._defaultSelectable = tabs.GetComponentInChildren<Button>(includeInactive: true)!.SceneObject;
        panel._leaderboards = [AddOwn(), AddTier(RewardQuality.GOLD), AddTier(RewardQuality.SILVER), AddTier(RewardQuality.BRONZE)];
        place.SceneObject.SetActive(false);
        return panel;

        VerticalLayout Side(string name)
        {
            VerticalLayout side = UiKit.Column(place, UiStyle.Gap).Fill(UiStyle.Margin, Bottom, UiStyle.Margin, Top + 92f);
            side.SceneObject.Name = name;
            return side;
        }

        GPEventLeaderboardSelect Select(VerticalLayout side, string text, Action pressed) => AddSelect(tabs, side, text, pressed);

        // The tiers of a grand prix are numbered from 1, the lowest.
        KivoUIGPEventLeaderboard AddTier(RewardQuality quality)
        {
            UiRect tier = UiKit.Box(best, $"{quality}").FillsHeight();
            AddCup(tier, quality).At(UiAnchor.MiddleLeft, 0f, 0f, CupSize, CupSize);
            return GrandPrixBoards.Event(UiKit.Column(tier).Fill(left: CupSize + 40f), (int)quality + 1);
        }

        // Adds the list of players ranked around the local player. Above it is the cup for the local player's rank.
        KivoUIGPEventLeaderboard AddOwn()
        {
            KivoUIGPEventLeaderboard board = GrandPrixBoards.Event(own);
            UiRect cups = UiKit.Box(own, "Own cup").OutsideLayout().At(UiAnchor.TopRight, -2f * ButtonWidth - 290f, 94f, 76f, 76f);
            board._goldTierLabel = Own(RewardQuality.GOLD);
            board._silverTierLabel = Own(RewardQuality.SILVER);
            board._bronzeTierLabel = Own(RewardQuality.BRONZE);
            return board;

            Image Own(RewardQuality quality) => AddCup(cups, quality).Fill();
        }

        Image AddCup(UiRect parent, RewardQuality quality)
        {
            Image cup = UiKit.Shape(
                parent,
                content.From<Catalogs.SeasonPictures, Sprite>(Catalogs.SeasonPictures.Cups[(int)quality]),
                Color.White,
                "Cup"
            );
            cup.KeepsAspectRatio = true;
            return cup;
        }
    }

    /// <summary>Adds the leaderboard page of a season. One list shows either the drivers around the player or the top drivers.</summary>
    public static GPEventUISeasonLeaderboardSubPanel AddSeason(Component box)
    {
        const float infosWidth = 400f;
        UiRect place = UiKit.Box(box, "Ranks of a season").Fill();
        var panel = place.SceneObject.AddComponent<GPEventUISeasonLeaderboardSubPanel>();
        panel._headerBackgroundImage = UiKit.Shape(place, null, Color.Clear, "Season").Fill();
        panel._headerBackgroundImage.Covers = true;
        UiKit.Shape(place, null, UiStyle.Ink.WithAlpha(0.86f), "Shade").Fill();
        ButtonClassic back = UiKit
            .Button(place, "")
            .At(UiAnchor.TopLeft, UiStyle.Margin, -Top - 4f, 100f, ButtonHeight)
            .OnClick(panel.OnPushButtonBack);
        panel._backButtonImage = UiKit.Shape(back, UiShapes.Next, Color.White, "Back").At(UiAnchor.MiddleCenter, 0f, 0f, 40f, 40f);
        panel._backButtonImage.UiRect.LocalScale = new Vector3(-1f, 1f, 1f);
        panel._titleImage = UiKit.Shape(place, null, Color.Clear, "Mark").At(UiAnchor.TopLeft, UiStyle.Margin + 124f, 6f - Top, 84f, 84f);
        panel._titleText = UiKit
            .Fit(UiKit.Text(place, UiStyle.WindowTitle, ""))
            .At(UiAnchor.TopLeft, UiStyle.Margin + 232f, -Top, 760f, 72f);
        HorizontalLayout choices = UiKit
            .Row(place, UiStyle.SmallGap, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, -UiStyle.Margin, -Top - 4f, 2f * ButtonWidth + UiStyle.SmallGap, ButtonHeight);

        VerticalLayout tiers = UiKit.Column(place, 16f).At(UiAnchor.TopRight, -UiStyle.Margin, -Top - 190f, infosWidth, 500f);
        panel._previousTier = TierPieces.AddInfos(tiers, "GP_TIER_ABOVE");
        panel._currentTier = TierPieces.AddInfos(tiers, "GP_TIER_OWN");
        panel._nextTier = TierPieces.AddInfos(tiers, "GP_TIER_BELOW");
        VerticalLayout tabs = UiKit.Column(place).At(UiAnchor.TopLeft, UiStyle.Margin, -Top - 92f, 1200f, 70f);
        panel._rankTabWidget = tabs.RankTabs();
        panel._leaderboardMyRankSelect = AddSelect(choices, tiers, "GP_MY_RANK", panel.OnPushButtonMyRank);
        panel._leaderboardTopRankSelect = AddSelect(choices, tabs, "GP_TOP_RANKS", panel.OnPushButtonTopRanks);
        panel._defaultSelectable = choices.GetComponentInChildren<Button>(includeInactive: true)!.SceneObject;
        panel._leaderboardUI = GrandPrixBoards.Season(
            UiKit.Column(place).Fill(UiStyle.Margin, Bottom, UiStyle.Margin + infosWidth + UiStyle.Gap, Top + 180f)
        );
        panel._leaderboardUI._emptyMessageText!.Fill(UiStyle.Margin, 0f, UiStyle.Margin - infosWidth - UiStyle.Gap);
        place.SceneObject.SetActive(false);
        return panel;
    }

    /// <param name="side">The part of the page that is only visible while the button is selected.</param>
    private static GPEventLeaderboardSelect AddSelect(HorizontalLayout buttons, Component side, string text, Action pressed)
    {
        ButtonClassic button = UiKit.Button(buttons, "").Sized(ButtonWidth, ButtonHeight).OnClick(pressed).WithText(text);
        var select = side.SceneObject.AddComponent<GPEventLeaderboardSelect>();
        select._images = [(Image)button.TargetGraphic!];
        select._texts = [button.GetLabel()];
        select._selectColor = UiStyle.Accent;
        select._unselectColor = UiStyle.Raised;
        select._selectTextColor = UiStyle.Text;
        select._unselectTextColor = UiStyle.Muted;
        return select;
    }
}
