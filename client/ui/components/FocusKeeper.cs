namespace Zorvik.UI;

/// <summary>Keeps a control of the screen selected, so that keys always have a target.</summary>
public sealed class FocusKeeper : Component
{
    [Authored]
    internal Selectable _main = null!;

    public SceneObject Main => _main.SceneObject;

    /// <summary>Whether the pause menu is open. After the race, the game may still be paused without this menu.</summary>
    private static bool IsPauseMenuOpen =>
        GameManager.TryGetInstance is { } game && game.IsPaused() && game.CurrentGameMode is not IRaceMode { IsFinished: true };

    protected override void OnFrame()
    {
        if (EventSystem.Current is not { } events || events.IsSelecting || !_main.IsInteractable())
            return;
        if (IsPauseMenuOpen || MenuContextContainer.Instance.MenuContextManager.HasModalMenuContextSet)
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
