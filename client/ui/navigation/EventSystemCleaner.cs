using System.Collections;

/// <summary>Brings input back to its senses after the screen below it has changed.</summary>
public sealed class EventSystemCleaner : Component
{
    public static void CleanCurrentInputModule()
    {
        if (EventSystem.Current?.CurrentModule is not { } module || module == null) return;
        module.DeactivateModule();
        module.ActivateModule();
    }

    /// <summary>What is selected may be gone. A screen that stays open keeps the keys.</summary>
    public static void CleanEventSystem()
    {
        if (EventSystem.Current is not { IsSelecting: false, Selected: { } selected } events || selected != null) return;
        MenuContext.MenuContextManager.GetLastContext()?.SetupSelectionState();
        if (events.Selected == null) events.Select(events.SceneObject);
    }

    protected override void OnWake() => StartRoutine(CleanEachSecond());

    private static IEnumerator CleanEachSecond()
    {
        while (true)
        {
            CleanEventSystem();
            // As long as the game runs: a wait object each time would be left behind.
            for (float due = Clock.GameTime + 1f; Clock.GameTime < due;) yield return null;
        }
    }
}
