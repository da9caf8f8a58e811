using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Shows the player's achievements. The main menu opens it from the missions page, the world map from its header.</summary>
internal sealed class AchievementsWindow : ContentPiece
{
    private const float RowHeight = 100f;

    public override void Build(ContentOutput content)
    {
        UIAchievementMenu menu = Fill(UiKit.Root("Achievements"));
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        content.Bundle(UIHeaderMenu.AchievementMenuPath, menu.SceneObject);
    }

    /// <summary>Adds the window above the main menu, inactive until it is opened.</summary>
    public static UIAchievementMenu Add(UiRect popups)
    {
        UiRect root = UiKit.Box(popups, "Achievements").Fill();
        UIAchievementMenu menu = Fill(root);
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        root.SceneObject.SetActive(false);
        return menu;
    }

    private static UIAchievementMenu Fill(UiRect root)
    {
        var menu = root.SceneObject.AddComponent<UIAchievementMenu>();
        menu._onGoingColor = UiStyle.Raised;
        menu._completeColor = UiStyle.Good.WithAlpha(0.34f);
        menu._consumedColor = UiStyle.Ink;
        // The menu is shown and hidden by activating and deactivating its direct children.
        var window = new WindowFrame(UiKit.Box(root, "Screen").Fill(), "ACHIEVEMENTS", menu.Close);
        menu._gridLayout = window.Content.MovingList(out AchievementItem row, RowHeight);
        menu._body = UiKit.Box(root, "Flights").Fill();
        KeepColorWhenDisabled(row.OnClick(row.OnGetRewardButtonPressed));
        if (menu._gridLayout._scrollRect?.VerticalBar is { } bar)
            KeepColorWhenDisabled(bar);
        row._achievementBackground = UiKit.Panel(row, UiStyle.Raised, UiStyle.Slant, name: "Ground").Fill();
        row._achievementIcon = UiKit.Box(row, "Sign").At(UiAnchor.MiddleLeft, 40f, 0f, 64f, 64f).SceneObject.AddComponent<RawImage>();
        row._achievementTitle = UiKit.Fit(UiKit.Text(row, UiStyle.Action, "")).At(UiAnchor.MiddleLeft, 128f, 20f, 350f, 40f);
        row._achievementDescription = UiKit
            .Fit(UiKit.Text(row, UiStyle.Small, "", UiStyle.Muted))
            .At(UiAnchor.MiddleLeft, 120f, -20f, 350f, 30f);
        UiRect progress = UiKit.Box(row, "Progress").At(UiAnchor.MiddleLeft, 500f, 0f, 250f, 60f);
        row._completionGaugePanel = progress.SceneObject;
        row._completionProgressText = UiKit.Text(progress, UiStyle.Small, "", UiStyle.Text, UiAnchor.MiddleCenter).Fill(0f, 26f);
        Image track = UiKit.Shape(progress, null, UiStyle.Line, "Track").At(UiAnchor.BottomCenter, 0f, 12f, 250f, 10f);
        row._completionGauge = UiKit.Shape(track, null, UiStyle.Gold, "Done").Fill();
        row._completionGauge.Kind = ImageKind.Filled;
        row._rewardCounter = row.Counter(Consumable.KivoTicket).At(UiAnchor.MiddleRight, -44f, 0f, 140f, 44f);
        row._rewardCounterAnimation = UiKit.Box(row, "Flight").AddTransfer(row._rewardCounter);
        row._rewardCounterAnimation._overallDuration = row._rewardAnimationTime;
        ButtonClassic claim = UiKit
            .Button(row, "", isMain: true)
            .At(UiAnchor.MiddleRight, -30f, -23f, 170f, 44f)
            .OnClick(row.OnGetRewardButtonPressed);
        KeepColorWhenDisabled(claim);
        UiKit.Fit(claim.GetLabel()).Fill().WithText("ACHIEVEMENTS_CLAIM");
        claim.Navigation = new Navigation { Mode = NavigationMode.None };
        row._rewardButton = claim;
        row._completeText = UiKit
            .Text(row, UiStyle.Plain, "", UiStyle.Good, UiAnchor.MiddleRight)
            .At(UiAnchor.MiddleRight, -130f, 0f, 300f, 44f)
            .WithText("ACHIEVEMENTS_DONE")
            .SceneObject;
        row._rewardConsumed = UiKit
            .Shape(row, UiShapes.Ticked, UiStyle.Good, "Claimed")
            .At(UiAnchor.MiddleRight, -60f, 0f, 48f, 48f)
            .SceneObject;
        return menu;
    }

    /// <summary>
    /// Makes the control look the same when it is disabled. The menu disables rows while the player uses a pointer, and buttons and the scroll bar
    /// while they use keys or a gamepad.
    /// </summary>
    private static void KeepColorWhenDisabled(Selectable control)
    {
        StateColors colors = control.Colors;
        colors.Disabled = colors.Normal;
        control.Colors = colors;
    }
}
