using Zorvik.Assets.Ui;
using Zorvik.Kivo.Elite.UI;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The elite league's leaderboard: tiers on the left, players on the right.</summary>
internal static class EliteBoardWindow
{
    private const float Width = 1660f;
    private const float Height = 930f;
    private const float Side = 400f;
    private const float TabHeight = 72f;
    private const float RowHeight = 64f;
    private const float RowGap = 6f;
    private const float HeaderHeight = 34f;
    private const float CupsWidth = 190f;
    private const float DuelsWidth = 150f;

    public static EliteLeagueLeaderboardPopup Add(Component popups)
    {
        UiRect root = UiKit.Box(popups, "Elite standings").Fill();
        root.SceneObject.AddComponent<CanvasGroup>();
        var popup = root.SceneObject.AddComponent<EliteLeagueLeaderboardPopup>();
        popup._type = PopupType.EliteLeagueLeaderboard;
        UiRect place = UiKit.Box(root, "Window").Fill();
        popup._modalPanel = place.SceneObject;
        popup._modalPanel.SetActive(false);
        var window = new WindowFrame(place, "", width: Width, height: Height);
        popup._popupTitle = window.Title;
        popup._leaderboardPopupTitle = EliteSeasonWindow.Text("ELITE_BOARD");
        popup._eliteTitlePattern = EliteSeasonWindow.Text("LEAGUES_TIER");

        UiRect body = UiKit.Box(window.Content, "Body").FillsHeight();
        VerticalLayout side = UiKit.Column(body, 10f);
        side.UiRect.Pivot = new Vector2(0f, 1f);
        side.UiRect.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, new Vector2(Side, 0f));
        popup._tabs = side.SceneObject.AddComponent<TabPanelController>();
        TabPanelButton own = Tab("ELITE_BOARD_OWN", isOn: false);
        TabPanelButton all = Tab("ELITE_BOARD_TIERS", isOn: true);
        popup._myRankTab = own.SceneObject;
        UiRect room = UiKit.Box(side, "Room").FillsHeight();
        popup._myRankPanel = AddOwn(room);
        popup._standingsPanel = AddTiers(room);
        popup._tabs._buttonList = [own, all];
        popup._tabs._panelList = [(UiRect)popup._myRankPanel.Transform, (UiRect)popup._standingsPanel.Transform];
        popup._eliteLeagueLeaderboard = AddList(UiKit.Box(body, "Board").Fill(Side + 36f));
        popup._closeButton = window.AddAnswer(popup.Close, isMain: true).WithText("COMMON_BACK");
        return popup;

        TabPanelButton Tab(string text, bool isOn) =>
            UiKit.PanelTab(side, popup._tabs, isOn).Sized(height: TabHeight).WithSound(UISoundManager.UISoundAction.Confirm).WithText(text);
    }

    private static VerticalLayout Panel(UiRect room, string name)
    {
        VerticalLayout column = UiKit.Column(room, 10f).Fill(top: 14f);
        column.Name = name;
        column.SceneObject.SetActive(false);
        return column;
    }

    private static EliteLeagueStandingsPanel AddTiers(UiRect room)
    {
        VerticalLayout column = Panel(room, "Tiers");
        var panel = column.SceneObject.AddComponent<EliteLeagueStandingsPanel>();
        panel._rankTabWidget = column.HoldRankTabs<EliteRankTabItem>(TabHeight);
        return panel;
    }

    private static EliteLeagueMyRankPanel AddOwn(UiRect room)
    {
        VerticalLayout column = Panel(room, "Own tier");
        var panel = column.SceneObject.AddComponent<EliteLeagueMyRankPanel>();
        EliteLeagueTierInfoWidget tiers = panel._tierInfoWidget = column.SceneObject.AddComponent<EliteLeagueTierInfoWidget>();
        tiers._nextTier = Slot();
        tiers._currentTier = Slot();
        tiers._previousTier = Slot();
        tiers._nextTierTitle = EliteSeasonWindow.Text("GP_TIER_ABOVE");
        tiers._currentTierTitle = EliteSeasonWindow.Text("GP_TIER_OWN");
        tiers._previousTierTitle = EliteSeasonWindow.Text("GP_TIER_BELOW");
        tiers._eliteLeagueTitle = EliteSeasonWindow.Text("LEAGUES_TIER");
        tiers._standardLeagueTitle = EliteSeasonWindow.Text("MENU_LEAGUE");
        return panel;

        EliteLeagueTierInfo Slot()
        {
            Image ground = UiKit.Panel(column, UiStyle.Raised, UiStyle.Slant, name: "Tier").Sized(height: 124f);
            var slot = ground.SceneObject.AddComponent<EliteLeagueTierInfo>();
            slot._titleText = UiKit.Fit(UiKit.Text(ground, UiStyle.Small, "", UiStyle.Muted)).At(UiAnchor.TopLeft, 40f, -14f, 320f, 32f);
            slot._tierText = UiKit
                .Fit(UiKit.Text(ground, UiStyle.Heading, ""))
                .At(UiAnchor.BottomLeft, 28f, 16f, 190f, 52f)
                .WithText("LEAGUES_TIER")
                .Localized();
            slot._cupText = UiKit
                .Fit(UiKit.Text(ground, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleRight))
                .At(UiAnchor.BottomRight, -30f, 16f, 160f, 52f);
            return slot;
        }
    }

    private static EliteLeagueLeaderboard AddList(UiRect place)
    {
        var board = place.SceneObject.AddComponent<EliteLeagueLeaderboard>();
        board._scrollRect = UiKit.ItemList(place).Fill(top: HeaderHeight);
        board._centerPlayerAtInit = true;
        board._noLeaderboardId = EliteSeasonWindow.Text("ELITE_BOARD_NOBODY");
        board._failedId = EliteSeasonWindow.Text("ELITE_BOARD_FAILED");
        board._noLeaderboardText = UiKit
            .Paragraph(place, UiStyle.Plain, UiStyle.Muted, UiAnchor.MiddleCenter)
            .Fill(UiStyle.Margin, 0f, UiStyle.Margin)
            .WithText("ELITE_BOARD_NOBODY")
            .Localized();
        board._noLeaderboardText.SceneObject.SetActive(false);
        board._loadingWaiter = UiKit.Spinner(place, UiStyle.Muted).At(UiAnchor.MiddleCenter, 0f, 0f, 72f, 72f).SceneObject;
        board._loadingWaiter.SetActive(false);
        Header("ELITE_CUPS", 0f, CupsWidth);
        Header("ELITE_BOARD_DUELS", CupsWidth, DuelsWidth);
        board._leaderboardItemTemplate = Row(board._scrollRect);
        return board;

        void Header(string text, float right, float width) =>
            UiKit
                .Fit(UiKit.Text(board._scrollRect, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleCenter))
                .At(UiAnchor.TopRight, -right - 38f, HeaderHeight, width - 12f, HeaderHeight - 4f)
                .WithText(text);
    }

    private static EliteLeagueLeaderboardItem Row(ScrollRectList list)
    {
        const float rank = 96f;
        const float helmet = 56f;
        UiRect place = UiKit.ItemTemplate(list, RowHeight + RowGap);
        Image ground = UiKit.Panel(place, UiStyle.Panel, UiStyle.Slant, name: "Ground").Fill(bottom: RowGap);
        EliteLeagueLeaderboardItem row = UiKit.ReadOnlyRow<EliteLeagueLeaderboardItem>(place, ground);
        row._eliteBackground = ground;
        row._rankBackground = UiKit
            .Panel(ground, UiStyle.Raised, UiStyle.Slant, name: "Rank")
            .At(UiAnchor.MiddleLeft, 0f, 0f, rank, RowHeight);
        row._rankText = UiKit.Fit(UiKit.Text(row._rankBackground, UiStyle.Number, "", alignment: UiAnchor.MiddleCenter)).Fill(10f, 0f, 10f);
        row._helmet = UiKit
            .Shape(ground, null, Color.White.WithAlpha(0f), "Helmet")
            .At(UiAnchor.MiddleLeft, rank + 16f, 0f, helmet, helmet);
        row._flag = UiKit.Shape(ground, null, Color.White.WithAlpha(0f), "Flag").At(UiAnchor.MiddleLeft, rank + helmet + 30f, 0f, 48f, 32f);
        row._racerName = UiKit.Fit(UiKit.Text(ground, UiStyle.Action, "")).Fill(rank + helmet + 96f, 0f, CupsWidth + DuelsWidth + 8f);
        row._duelNumber = Number(CupsWidth, DuelsWidth);
        row._cups = Number(0f, CupsWidth);
        row._playerTextColor = UiStyle.Text;
        row._defaultTextColor = UiStyle.Text;
        row._playerBackgroundColor = UiStyle.Accent.WithAlpha(0.9f);
        row._playerRankBackgroundColor = UiStyle.AccentBright;
        row._rankBackgroundColor = UiStyle.Line;
        row._evenBackgroundColor = UiStyle.Raised;
        row._oddBackgroundColor = Color.Lerp(UiStyle.Panel, UiStyle.Raised, 0.5f).WithAlpha(1f);
        return row;

        Label Number(float right, float width) =>
            UiKit
                .Fit(UiKit.Text(ground, UiStyle.Number, "", alignment: UiAnchor.MiddleCenter))
                .At(UiAnchor.MiddleRight, -right - 10f, 0f, width - 16f, RowHeight);
    }
}
