namespace Zorvik.UI;

/// <summary>Keeps a control of the screen selected, so that keys always have a target.</summary>
public sealed class FocusKeeper : Component
{
    [Authored]
    internal Selectable _main = null!;

    public SceneObject Main => _main.SceneObject;

    protected override void OnFrame()
    {
        if (EventSystem.Current is not { } events || events.IsSelecting || !_main.IsInteractable())
            return;
        if (GameProxy.Current.IsPauseMenuOpen || MenuContextContainer.Instance.MenuContextManager.HasModalMenuContextSet)
            return;
        if (!HasControl(events))
            _main.Select();
    }

    /// <summary>Returns whether an active control is selected.</summary>
    public static bool HasControl(EventSystem events) =>
        events.Selected is { } selected
        && selected != null
        && selected.ActiveInHierarchy
        && selected.GetComponent<Selectable>() is not null;
}
