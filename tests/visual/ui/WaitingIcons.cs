/*
 * Places a panel with a button and starts two waits on a canvas of their own, one for the panel
 * and one for the whole screen. Neither is ended here, so both icons stay for the picture.
 */
using Zorvik.Assets.Screens;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Ui;

namespace Zorvik.Visual;

/// <summary>The two waiting icons: for the whole screen and for a single panel.</summary>
internal sealed class WaitingIcons : UiScene
{
    public override string Shows => "a spinning icon in the corner of a dimmed screen, and one on a panel with a disabled button";

    public override void Build()
    {
        AddEvents();
        Canvas screen = AddScreen();
        Image panel = UiKit.Panel(screen, UiStyle.Panel, throwsShadow: true).At(UiAnchor.MiddleCenter, 0f, 0f, 900f, 500f);
        UiKit.Text(panel, UiStyle.Title, "RANKING").At(UiAnchor.TopLeft, 48f, -36f, 700f, 100f);
        Button refresh = UiKit.Button(panel, "REFRESH", isMain: true).At(UiAnchor.BottomRight, -48f, 48f, 300f, UiStyle.ButtonHeight);

        // The higher order puts the icons in front of the page.
        AsyncOperationWaitingManager waits = WaitingScreen.Add(new SceneObject("Waits"), UiKit.Screen("Waiting", order: 10));
        // The button goes along so that the wait can disable it.
        waits.CreateNewWaiter((UiRect)panel.Transform, [refresh]);
        waits.CreateNewWaiter(IconPosition.BottomRight, useAlpha: true, isModal: true, null);
    }
}
