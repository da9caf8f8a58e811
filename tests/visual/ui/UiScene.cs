using Zorvik.Assets.Ui;

namespace Zorvik.Visual;

/// <summary>A scene with an event system that mouse, touch, keyboard and gamepad feed.</summary>
public abstract class UiScene : VisualScene
{
    protected static EventSystem AddEvents()
    {
        var events = new SceneObject("Events").AddComponent<EventSystem>();
        events.SceneObject.AddComponent<PlainInputModule>();
        return events;
    }

    /// <summary>The dark ground with a quick light on the right that menus stand on.</summary>
    protected static Canvas AddScreen()
    {
        Canvas screen = UiKit.Screen();
        UiKit.Shape(screen, null, UiStyle.Ink, "Ground").Fill();
        UiKit.Shape(screen, UiShapes.Fade, UiStyle.Accent.WithAlpha(0.35f), "Light")
            .At(UiAnchor.MiddleRight, 240f, 0f, 1100f, 1200f).Slant = UiStyle.Slant;
        for (int i = 0; i < 3; i++)
        {
            UiKit.Shape(screen, null, (i == 1 ? UiStyle.Accent : UiStyle.Sky).WithAlpha(0.16f), "Bar")
                .At(UiAnchor.MiddleRight, -380f + i * 190f, 0f, 60f, 1200f).Slant = UiStyle.Slant;
        }
        return screen;
    }
}
