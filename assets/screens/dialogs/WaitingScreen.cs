using Zorvik.Assets.Ui;

namespace Zorvik.Assets.Screens;

/// <summary>What lies over everything while the game waits for something slow.</summary>
internal static class WaitingScreen
{
    private const float IconSize = 96f;

    /// <param name="holder">Stays active, while the screen sleeps until something waits.</param>
    public static AsyncOperationWaitingManager Add(SceneObject holder, Canvas screen)
    {
        var manager = holder.AddComponent<AsyncOperationWaitingManager>();
        Image shade = UiKit.Shape(screen, null, Color.Clear, "Shade").Fill();
        shade.CatchesPointers = true;
        shade.SceneObject.AddComponent<CanvasGroup>();
        Image icon = UiKit.Spinner(screen, UiStyle.Text).At(UiAnchor.MiddleCenter, 0f, 0f, IconSize, IconSize);
        icon.SceneObject.SetActive(false);
        (manager._canvas, manager._background, manager._loadingImageTemplate, manager._margin) = (screen, shade, icon, UiStyle.Margin);
        screen.SceneObject.SetActive(false);
        return manager;
    }
}
