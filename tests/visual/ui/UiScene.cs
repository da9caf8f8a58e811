using Zorvik.Assets.Ui;

namespace Zorvik.Visual;

/// <summary>Base class of the scenes with UI elements. They can add an event system for mouse, touch, keyboard and gamepad.</summary>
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
