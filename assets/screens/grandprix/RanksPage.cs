using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.Leaderboards;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The players of one grand prix.</summary>
internal static class RanksPage
{
    private const float Top = MenuHeader.Height + 20f, ButtonWidth = 300f, ButtonHeight = 64f, Bottom = 76f, CupSize = 120f;

    public static GPEventUILeaderboardSubPanel Add(UiRect box, ContentOutput content)
    {
        UiRect place = UiKit.Box(box, "Ranks").Fill();
        var panel = place.SceneObject.AddComponent<GPEventUILeaderboardSubPanel>();
        panel._headerSeasonBackgroundImage = UiKit.Shape(place, null, Color.Clear, "Season").Fill();
        panel._headerSeasonBackgroundImage.Covers = true;
        UiKit.Shape(place, null, UiStyle.Ink.WithAlpha(0.86f), "Shade").Fill();
        UiKit.Shape(place, null, UiStyle.Accent, "Mark").At(UiAnchor.TopLeft, UiStyle.Margin + 14f, -Top - 6f, 10f, 60f).Slant = UiStyle.Slant;
        panel._titleText = UiKit.Fit(UiKit.Text(place, UiStyle.WindowTitle, "")).At(UiAnchor.TopLeft, UiStyle.Margin + 42f, -Top, 860f, 72f);
        panel._leagueLeaderboardLocalizedText = UiKit.Text(place, UiStyle.Action, "", UiStyle.Gold, UiAnchor.MiddleRight).At(UiAnchor.TopRight, -UiStyle.Margin - 2f * ButtonWidth - 70f, -Top, 220f, 72f).Says("MENU_LEAGUE").Localized();
        HorizontalLayout tabs = UiKit.Row(place, UiStyle.SmallGap, UiAnchor.MiddleRight).At(UiAnchor.TopRight, -UiStyle.Margin, -Top - 4f, 2f * ButtonWidth + UiStyle.SmallGap, ButtonHeight);

        VerticalLayout own = Side("Own rank"), best = Side("Best");
        (panel._leaderboardMyRank, panel._leaderboardTopRanks) = (Select(own, "GP_MY_RANK", panel.OnPushButtonMyRank), Select(best, "GP_TOP_RANKS", panel.OnPushButtonTopRanks));
        panel._defaultSelectable = tabs.GetComponentInChildren<Button>(includeInactive: true)!.SceneObject;
        panel._leaderboards = [GrandPrixBoards.Event(own), .. new[] { RewardQuality.GOLD, RewardQuality.SILVER, RewardQuality.BRONZE }.Select(AddTier)];
        place.SceneObject.SetActive(false);
        return panel;

        VerticalLayout Side(string name)
        {
            VerticalLayout side = UiKit.Column(place, UiStyle.Gap).Fill(UiStyle.Margin, Bottom, UiStyle.Margin, Top + 92f);
            side.SceneObject.Name = name;
            return side;
        }

        GPEventLeaderboardSelect Select(VerticalLayout side, string text, Action pressed)
        {
            ButtonClassic button = UiKit.Button(tabs, "").Sized(ButtonWidth, ButtonHeight).Calls(pressed).Says(text);
            var select = side.SceneObject.AddComponent<GPEventLeaderboardSelect>();
            (select._images, select._texts) = ([(Image)button.TargetGraphic!], [button.Words()]);
            (select._selectColor, select._unselectColor, select._selectTextColor, select._unselectTextColor) = (UiStyle.Accent, UiStyle.Raised, UiStyle.Text, UiStyle.Quiet);
            return select;
        }

        // The tiers of a grand prix count from 1 for the least.
        KivoUIGPEventLeaderboard AddTier(RewardQuality quality)
        {
            UiRect tier = UiKit.Box(best, $"{quality}").Grows();
            Image cup = UiKit.Shape(tier, content.From<Catalogs.SeasonPictures, Sprite>(Catalogs.SeasonPictures.Cups[(int)quality]), Color.White, "Cup").At(UiAnchor.MiddleLeft, 0f, 0f, CupSize, CupSize);
            cup.KeepsShape = true;
            return GrandPrixBoards.Event(UiKit.Column(tier).Fill(left: CupSize + 40f), (int)quality + 1);
        }
    }
}
