using Zorvik.Kivo.Leaderboards;
using Zorvik.UI;

namespace Zorvik.Assets.Ui;

// Tabs for ranks, tiers or leagues.
public static partial class Pieces
{
    private const float RankTabHeight = 64f;

    /// <summary>Adds a row for the tabs of ranks, tiers or leagues. The game adds the tabs, which share the row's width.</summary>
    public static RankTabWidget RankTabs(this Component parent, float height = RankTabHeight)
    {
        HorizontalLayout row = UiKit.Row(parent, 10f).Sized(height: height);
        row.ExpandsWidth = true;
        return row.HoldRankTabs<RankTabItem>(height);
    }

    /// <summary>Like RankTabs, for an existing row or column.</summary>
    public static RankTabWidget HoldRankTabs<T>(this Component layout, float height = RankTabHeight)
        where T : RankTabItem, new()
    {
        var tabs = layout.SceneObject.AddComponent<RankTabWidget>();
        tabs._itemsRoot = layout.Transform;
        tabs._rankTabItemModel = RankTab<T>(layout, height).AsTemplate();
        return tabs;
    }

    private static T RankTab<T>(Component parent, float height)
        where T : RankTabItem, new()
    {
        const float edge = 8f;
        Image ground = UiKit.Panel(parent, UiStyle.Raised, UiStyle.Slant, name: "Rank").Sized(height: height);
        T tab = ground.SceneObject.AddComponent<T>();
        tab._backgroundImage = ground;
        tab._button = UiKit.Control<ButtonClassic>(ground);
        // The selected tab can't be pressed, but stays bright.
        tab._button.Colors = tab._button.Colors with { Disabled = Color.White };
        // Keeps the text readable on gold and silver.
        UiKit.Panel(ground, UiStyle.Ink.WithAlpha(0.45f), UiStyle.Slant, name: "Shade").Fill();
        UiRect chosen = UiKit.Box(ground, "Chosen").Fill();
        UiKit.Panel(chosen, UiStyle.Text.WithAlpha(0.14f), UiStyle.Slant, name: "Light").Fill();
        UiKit.Panel(chosen, UiStyle.Text, name: "Edge").At(UiAnchor.BottomCenter, 0f, edge, 120f, edge);
        tab._selectionGroup = chosen.SceneObject;
        tab._rankText = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter))
            .Fill(UiStyle.Gap, 0f, UiStyle.Gap);
        return tab;
    }
}
