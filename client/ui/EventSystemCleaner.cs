/// <summary>Brings input back to its senses after the screen below it has changed.</summary>
public static class EventSystemCleaner
{
    public static void CleanCurrentInputModule()
    {
        if (EventSystem.Current?.CurrentModule is not { } module || module == null) return;
        module.DeactivateModule();
        module.ActivateModule();
    }

    /// <summary>With nothing selected, keys and gamepads would reach nobody.</summary>
    public static void CleanEventSystem()
    {
        if (EventSystem.Current is { } events && events.Selected == null) events.Select(events.SceneObject);
    }
}
