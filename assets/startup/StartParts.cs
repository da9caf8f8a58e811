using Zorvik.Assets.Ui;

namespace Zorvik.Assets.Startup;

/// <summary>The start level while it is built.</summary>
internal sealed class StartParts(SceneObject level, SceneObject managers, ContentOutput content)
{
    public ContentOutput Content { get; } = content;

    /// <summary>The object for managers that need no canvas. The screens are its children.</summary>
    public SceneObject Managers { get; } = managers;

    /// <param name="order">One of <see cref="Screens.ScreenOrders"/>.</param>
    public Canvas Screen(string name, int order)
    {
        Canvas screen = UiKit.Screen(name, order);
        screen.Transform.SetParent(Managers.Transform, keepWorldPlace: false);
        return screen;
    }

    /// <summary>Returns a manager that was already added to the level.</summary>
    public T Find<T>()
        where T : Component
    {
        return level.GetComponentInChildren<T>(includeInactive: true)
            ?? throw new InvalidOperationException($"The start level has no {typeof(T).Name} yet");
    }
}
