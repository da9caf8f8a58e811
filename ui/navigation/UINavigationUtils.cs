using Zorvik.Inputs;

/// <summary>Functions for selecting controls with keys and gamepads.</summary>
public static class UINavigationUtils
{
    public static SceneObject? GetFirstActiveSelectable(SceneObject parent) =>
        Array.Find(parent.GetComponentsInChildren<Selectable>(), static selectable => CanBeSelected(selectable))?.SceneObject;

    public static bool CanBeSelected(Selectable? selectable) =>
        selectable != null && selectable.IsActiveAndEnabled && selectable.IsInteractable();

    /// <summary>
    /// Returns whether the player may be about to press this element, or a pop-up is open. If so, the element mustn't change by itself.
    /// </summary>
    public static bool IsAboutToBePressed(Component place)
    {
        if (MenuContext.MenuContextManager.HasModalMenuContextSet)
            return true;
        if (InputManager.UsesSelection)
            return EventSystem.Current?.Selected is { } selected && selected != null && selected.Transform.IsChildOf(place.Transform);
        Vector2 pointer = Touches.Count > 0 ? Touches.Get(0).Position : Mouse.Position;
        return UiPoint.IsInside((UiRect)place.Transform, pointer, camera: null);
    }

    /// <summary>Disables the navigation of a control and returns its previous mode.</summary>
    public static NavigationMode IsolateSelectable(Selectable selectable)
    {
        NavigationMode old = selectable.Navigation.Mode;
        SetNavigationModeToSelectable(selectable, NavigationMode.None);
        return old;
    }

    public static void SetNavigationModeToSelectable(Selectable selectable, NavigationMode navigationMode) =>
        selectable.Navigation = selectable.Navigation with { Mode = navigationMode };

    public static void ActivateSelectablesInChildren(SceneObject parent, bool enable, bool includeInactive)
    {
        foreach (Selectable selectable in parent.GetComponentsInChildren<Selectable>(includeInactive))
            selectable.Interactable = enable;
    }

    // The callbacks are called when there is nothing to select in the pressed direction.

    public static void RegisterGameContextFailedMoveCallback() => RegisterHeaderContextFailedMoveCallback(OnGameContextFailedMove);

    public static void UnregisterGameContextFailedMoveCallback() => UnregisterHeaderContextFailedMoveCallback(OnGameContextFailedMove);

    public static void RegisterHeaderContextFailedMoveCallback(Action<MoveDirection> action)
    {
        if (ZorvikStandaloneInputModule.Module() is { } module)
            module.OnFailedMove += action;
    }

    public static void UnregisterHeaderContextFailedMoveCallback(Action<MoveDirection> action)
    {
        if (ZorvikStandaloneInputModule.Module() is { } module)
            module.OnFailedMove -= action;
    }

    // Empty, because navigation in the game's menus stops at the last control.
    private static void OnGameContextFailedMove(MoveDirection failedDir) { }
}
