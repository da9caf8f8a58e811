using Zorvik.Assets.Startup;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Overlays for all screens: the indicator of a short wait, and the watermark of test versions.</summary>
internal sealed class SmallOverlays : IStartManagers
{
    public static void AddTo(StartParts start)
    {
        WaitingScreen.AddIndicator(start.Managers, start.Screen("Short wait", ScreenOrders.Waiting));
        Canvas screen = start.Screen("Watermark", ScreenOrders.Focus);
        Label id = UiKit.Text(screen, UiStyle.Small, "", UiStyle.Text.WithAlpha(0.3f)).At(UiAnchor.BottomLeft, 16f, 8f, 900f, 30f);
        screen.SceneObject.AddComponent<WatermarkHandler>()._playerIDText = id;
    }
}
