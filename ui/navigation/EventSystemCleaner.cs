using System.Collections;

/// <summary>Resets the input module, and replaces the selection if the selected object was destroyed.</summary>
public sealed class EventSystemCleaner : Component
{
    public static void CleanCurrentInputModule()
    {
        if (EventSystem.Current?.CurrentModule is not { } module || module == null)
            return;
        module.DeactivateModule();
        module.ActivateModule();
    }

    /// <summary>If the selected object was destroyed, selects an object of the topmost screen instead.</summary>
    public static void CleanEventSystem()
    {
        if (EventSystem.Current is not { IsSelecting: false, Selected: { } selected } events || selected != null)
            return;
        MenuContext.MenuContextManager.GetLastContext()?.SetupSelectionState();
        if (events.Selected == null)
            events.Select(events.SceneObject);
    }

    protected override void OnWake() => StartRoutine(CleanEachSecond());

    private static IEnumerator CleanEachSecond()
    {
        while (true)
        {
            CleanEventSystem();
            // Don't create a wait object each time, because this runs as long as the game.
            float due = Clock.GameTime + 1f;
            while (Clock.GameTime < due)
                yield return null;
        }
    }
}
