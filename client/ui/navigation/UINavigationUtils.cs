using Zorvik.Inputs;

/// <summary>Small helpers around what can be selected, and around moves that lead nowhere.</summary>
public static class UINavigationUtils
{
    public static SceneObject? GetFirstActiveSelectable(SceneObject parent) =>
        Array.Find(parent.GetComponentsInChildren<Selectable>(), static selectable => CanBeSelected(selectable))?.SceneObject;

    public static bool CanBeSelected(Selectable? selectable) =>
        selectable != null && selectable.IsActiveAndEnabled && selectable.IsInteractable();

    /// <summary>
    /// The player's next press is for this or something in it: nothing should change there by itself. Nor behind a window, from which he comes back to what he has left.
    /// </summary>
    public static bool IsAboutToBePressed(Component place) => MenuContext.MenuContextManager.HasModalMenuContextSet || (InputManager.UsesSelection
        ? EventSystem.Current?.Selected is { } selected && selected != null && selected.Transform.IsChildOf(place.Transform)
        : UiPoint.IsInside((UiRect)place.Transform, Touches.Count > 0 ? Touches.Get(0).Position : Mouse.Position, camera: null));

    /// <summary>Takes the neighbours away. Answers how they were found before.</summary>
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
        foreach (Selectable selectable in parent.GetComponentsInChildren<Selectable>(includeInactive)) selectable.Interactable = enable;
    }

    // What happens when there is nothing in the direction of a move.

    public static void RegisterGameContextFailedMoveCallback() => RegisterHeaderContextFailedMoveCallback(OnGameContextFailedMove);
    public static void UnregisterGameContextFailedMoveCallback() => UnregisterHeaderContextFailedMoveCallback(OnGameContextFailedMove);

    public static void RegisterHeaderContextFailedMoveCallback(Action<MoveDirection> action)
    {
        if (ZorvikStandaloneInputModule.Module() is { } module) module.OnFailedMove += action;
    }

    public static void UnregisterHeaderContextFailedMoveCallback(Action<MoveDirection> action)
    {
        if (ZorvikStandaloneInputModule.Module() is { } module) module.OnFailedMove -= action;
    }

    // The header lies above the game, where menus go round in circles. Here they don't.
    private static void OnGameContextFailedMove(MoveDirection failedDir)
    {
    }
}
