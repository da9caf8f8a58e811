using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Covers everything while the game waits for a slow operation.</summary>
internal static class WaitingScreen
{
    private const float IconSize = 96f;

    /// <param name="holder">
    /// The object to which the manager is added. It stays active, while <paramref name="screen"/> is only active during a wait.
    /// </param>
    public static AsyncOperationWaitingManager Add(SceneObject holder, Canvas screen)
    {
        var manager = holder.AddComponent<AsyncOperationWaitingManager>();
        Image shade = UiKit.Shape(screen, null, Color.Clear, "Shade").Fill();
        shade.BlocksPointers = true;
        shade.SceneObject.AddComponent<CanvasGroup>();
        Image icon = UiKit.Spinner(screen, UiStyle.Text).At(UiAnchor.MiddleCenter, 0f, 0f, IconSize, IconSize);
        icon.SceneObject.SetActive(false);
        manager._canvas = screen;
        manager._background = shade;
        manager._loadingImageTemplate = icon;
        const float Away = UiStyle.Margin + IconSize * 0.5f;
        // In the order of IconPosition, which ends with Invisible.
        (UiAnchor, float, float)[] places =
        [
            (UiAnchor.MiddleCenter, 0f, 0f),
            (UiAnchor.TopRight, -Away, -Away),
            (UiAnchor.TopLeft, Away, -Away),
            (UiAnchor.BottomRight, -Away, Away),
            (UiAnchor.BottomLeft, Away, Away),
            (UiAnchor.MiddleCenter, 0f, 0f),
        ];
        foreach ((UiAnchor corner, float x, float y) in places)
            manager._overridenAnchors.Add(UiKit.Box(screen, "Place").At(corner, x, y, 0f, 0f));
        screen.SceneObject.AddComponent<AsyncOperationManagerUI>();
        screen.SceneObject.SetActive(false);
        return manager;
    }

    /// <summary>Creates the indicator for short waits, which looks like that of the waiting screen.</summary>
    public static WaitingIndicator AddIndicator(SceneObject holder, Canvas screen)
    {
        var indicator = holder.AddComponent<WaitingIndicator>();
        Image shade = UiKit.Shape(screen, null, UiStyle.Ink.WithAlpha(0.25f), "Shade").Fill();
        shade.BlocksPointers = true;
        indicator._blockRaycastsPanel = shade.SceneObject;
        indicator._blockRaycastsPanel.SetActive(false);
        indicator._waitingDisplay = UiKit.Spinner(screen, UiStyle.Text).At(UiAnchor.MiddleCenter, 0f, 0f, IconSize, IconSize).SceneObject;
        return indicator;
    }
}
