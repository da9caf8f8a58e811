/*
 * Builds the leaderboard panel with its scrolling list of players, and two additions that a menu
 * can place around it. Add creates the board and hands the list's template to AddRow, which fills
 * the fields of one row. AddPlayer needs the finished board, because it stores its follower there.
 * RewardSwitch doesn't touch the board and leaves it to the caller to connect the toggle.
 */
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.WorldMap;

/// <summary>The leaderboard of a championship on the map, or of one of its races.</summary>
internal static class MapBoard
{
    /// <summary>
    /// Shared by the list and by the box in AddPlayer, so that the box covers exactly one row.
    /// </summary>
    private const float RowHeight = 52f;

    public static UIMapLeaderboard Add(Component parent)
    {
        Image ground = UiKit.Panel(parent, UiStyle.Panel, name: "Board");
        // Keeps presses between the rows from reaching what lies behind the board.
        ground.BlocksPointers = true;
        var board = ground.SceneObject.AddComponent<UIMapLeaderboard>();
        board._scrollToggleGroup = ground.SceneObject.AddComponent<ToggleGroup>();
        // Lets the board have no selected player, at the start or after the selected row is
        // pressed again.
        board._scrollToggleGroup.AllowsNone = true;
        board._content = UiKit.LongList(UiKit.Box(ground, "Rows").Fill(16f, 12f, 12f, 12f), out UiRect template, RowHeight);
        ((UiRect)board._content._scrollRect!.Transform).Fill();
        board._scrollBar = board._content._scrollRect.VerticalBar;
        AddRow(template);
        return board;
    }

    /// <summary>Adds a box that stays on the selected player's row. The panel with details about this player opens in the box.</summary>
    /// <param name="over">The parent of the new box, in front of the whole menu.</param>
    public static void AddPlayer(UIMapLeaderboard board, UiRect over, float width)
    {
        UiRect chosen = UiKit.Box(over, "Chosen").At(UiAnchor.MiddleCenter, 0f, 0f, width, RowHeight);
        board._selectedCell = chosen.SceneObject.AddComponent<UIFollower>();
        // The box's parent is outside the board, so the follower has to be told which area bounds
        // it.
        board._selectedCell._boundsTransform = (UiRect)board.Transform;
    }

    /// <summary>Adds the switch that shows the rewards of each rank.</summary>
    public static ButtonToggle RewardSwitch(Component parent)
    {
        ButtonToggle toggle = UiKit.Switch(parent);
        UiKit
            .Text(toggle, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleRight)
            .At(UiAnchor.MiddleLeft, -216f, 0f, 200f, 40f)
            .WithText("MAP_RACE_REWARDS");
        return toggle;
    }

    private static void AddRow(UiRect template)
    {
        var row = template.SceneObject.AddComponent<UIChampionshipRankField>();
        Image face = UiKit.Panel(template, UiStyle.Raised, name: "Face").Fill();
        row._toggle = UiKit.Control<Toggle>(face);
        row._imageHightLight = UiKit.Panel(face, UiStyle.Accent.WithAlpha(0.35f), name: "Own").Fill();
        row._textRank = UiKit
            .Text(face, UiStyle.Action, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleLeft, 8f, 0f, 64f, RowHeight);
        row._imagePlayer = UiKit.Shape(face, null, Color.White, "Portrait").At(UiAnchor.MiddleLeft, 80f, 0f, 48f, 36f);
        row._imagePlayer.KeepsAspectRatio = true;
        // The name takes what the fixed columns leave: it starts at 140, after the portrait's end
        // at 128, and stops 230 from the right, where the first value reaches 226.
        row._textName = UiKit.Fit(UiKit.Text(face, UiStyle.Plain, "")).Fill(140f, 0f, 230f).SceneObject.AddComponent<PlayerNameText>();
        row._textName._leagueDatabase = LeagueEmblems.Database;
        row._textValue1 = UiKit
            .Fit(UiKit.Text(face, UiStyle.Plain, "", alignment: UiAnchor.MiddleRight))
            .At(UiAnchor.MiddleRight, -96f, 0f, 130f, RowHeight);
        row._textValue2 = UiKit
            .Fit(UiKit.Text(face, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleRight))
            .At(UiAnchor.MiddleRight, -12f, 0f, 80f, RowHeight);
    }
}
