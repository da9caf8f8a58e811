/*
 * Saves UI scenes the common setup: an event system with its input module on one object, and a
 * canvas whose backdrop comes first, behind later elements.
 */
using Zorvik.Assets.Ui;

namespace Zorvik.Visual;

/// <summary>Base class of the scenes with UI elements.</summary>
public abstract class UiScene : VisualScene
{
    protected static EventSystem AddEvents()
    {
        var events = new SceneObject("Events").AddComponent<EventSystem>();
        events.SceneObject.AddComponent<PlainInputModule>();
        return events;
    }

    protected static Canvas AddScreen()
    {
        Canvas screen = UiKit.Screen();
        UiKit.Backdrop(screen);
        return screen;
    }
}
