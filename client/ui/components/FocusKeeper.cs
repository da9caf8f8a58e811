namespace Zorvik.UI;

/// <summary>Selects a screen's main control as soon as it shows, and whenever nothing else on it is selected: keys always reach somebody.</summary>
public sealed class FocusKeeper : Component
{
    [Authored] internal Selectable _main = null!;

    public SceneObject Main => _main.SceneObject;

    /// <summary>Who gives up during a pause reads his result in it.</summary>
    private static bool IsPauseMenuOpen =>
        GameManager.TryGetInstance is { } game && game.IsPaused() && game.CurrentGameMode is not IRaceMode { IsFinished: true };

    protected override void OnFrame()
    {
        if (EventSystem.Current is not { IsSelecting: false } events || !_main.IsInteractable()) return;
        if (IsPauseMenuOpen || MenuContextContainer.Instance.MenuContextManager.HasModalMenuContextSet) return;
        if (!HasControl(events)) _main.Select();
    }

    /// <summary>Keys reach something that can be used.</summary>
    public static bool HasControl(EventSystem events) => events.Selected is { } selected && selected != null && selected.ActiveInHierarchy
        && selected.GetComponent<Selectable>() is not null;
}
