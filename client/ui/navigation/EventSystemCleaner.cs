/// <summary>Brings input back to its senses after the screen below it has changed.</summary>
public static class EventSystemCleaner
{
    public static void CleanCurrentInputModule()
    {
        if (EventSystem.Current?.CurrentModule is not { } module || module == null) return;
        module.DeactivateModule();
        module.ActivateModule();
    }

    /// <summary>With nothing selected, keys and gamepads would reach nobody. A screen that stays open keeps them.</summary>
    public static void CleanEventSystem()
    {
        if (EventSystem.Current is not { } events || events.Selected != null) return;
        MenuContextContainer.Instance.MenuContextManager.GetLastContext()?.SetupSelectionState();
        if (events.Selected == null) events.Select(events.SceneObject);
    }
}
