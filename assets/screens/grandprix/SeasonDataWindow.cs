using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>A window with the ranks and rewards of a season or a grand prix.</summary>
internal sealed class SeasonDataWindow : IMenuArea, IScreenTexts
{
    private const float Width = 1580f;
    private const float Height = 880f;
    private const float Edge = 48f;
    private const float MarkSize = 104f;
    private const float ButtonWidth = 232f;
    private const float HeadHeight = 150f;

    public static GameText[] Texts =>
        [
            new("GP_MY_RANK", "My rank", "Mon rang", "Mein Rang", "Mi puesto", "Il mio posto"),
            new("GP_TOP_RANKS", "Top drivers", "Les meilleurs", "Die Besten", "Los mejores", "I migliori"),
            new("GP_REWARDS", "Rewards", "Récompenses", "Belohnungen", "Recompensas", "Ricompense"),
        ];

    public static void AddTo(MenuParts menu) => menu.Menu.GPEventPanel!._seasonalDataPanel = Add(menu.Popups, menu.Content);

    public static SeasonalDataPanel Add(Component popups, ContentOutput content)
    {
        UiRect root = UiKit.Box(popups, "Season's data").Fill();
        root.SceneObject.AddComponent<CanvasGroup>();
        var panel = root.SceneObject.AddComponent<SeasonalDataPanel>();
        panel._showCommonUI = true;
        UiRect window = UiKit.Box(root, "Window").Fill();
        panel._modalPanel = window.SceneObject;
        panel._modalPanel.SetActive(false);
        UiKit.Shape(window, null, UiStyle.Ink.WithAlpha(UiStyle.DialogShade), "Shade").Fill().BlocksPointers = true;
        Image ground = UiKit
            .Panel(window, UiStyle.Panel.WithAlpha(1f), throwsShadow: true, name: "Data")
            .At(UiAnchor.MiddleCenter, 0f, 0f, Width, Height);

        panel._headerTitleImage = UiKit.Shape(ground, null, Color.Clear, "Mark").At(UiAnchor.TopLeft, Edge - 8f, -28f, MarkSize, MarkSize);
        float buttons = 3f * ButtonWidth + 2f * UiStyle.SmallGap;
        float words = Width - 2f * Edge - MarkSize - buttons - 130f;
        panel._headerTitleText = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Heading, ""))
            .At(UiAnchor.TopLeft, Edge + MarkSize + 16f, -30f, words, 56f);
        panel._headerSubtitleText = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Plain, "", UiStyle.Muted))
            .At(UiAnchor.TopLeft, Edge + MarkSize + 16f, -86f, words, 36f);
        HorizontalLayout row = UiKit
            .Row(ground, UiStyle.SmallGap, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, -Edge - 76f, -42f, buttons, 64f);
        panel._myRankButton = Choice("GP_MY_RANK", panel.OnMyRankButtonPressed);
        panel._topRanksButton = Choice("GP_TOP_RANKS", panel.OnTopRanksButtonPressed);
        panel._rewardsButton = Choice("GP_REWARDS", panel.OnRewardsButtonPressed);
        panel._defaultSelectable = panel._rewardsButton.SceneObject;
        UiKit.CloseCross(ground, panel.Close);

        VerticalLayout column = UiKit.Column(ground, UiStyle.Gap).Fill(Edge, Edge, Edge, HeadHeight);
        panel._rankTabWidget = column.RankTabs();
        panel._rewardContent = TierPieces.Add(column, content);
        VerticalLayout ranks = UiKit.Column(column).FillsHeight();
        panel._leaderboardContent = ranks.SceneObject;
        panel._leaderboardPanel = GrandPrixBoards.Any(ranks, out panel._seasonLeaderboardElements, out panel._eventLeaderboardElements);
        return panel;

        SwapableColorButton Choice(string text, Action pressed) =>
            SettingsPages.WithSelectionColors(UiKit.Button(row, "").Sized(ButtonWidth, 64f).OnClick(pressed).WithText(text));
    }
}
