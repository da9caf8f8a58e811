using Map;
using Zorvik.Inputs;
using Zorvik.UI;

/// <summary>Selects the map icon that is nearest to the cursor, and highlights it.</summary>
public sealed class CursorDaridIconSelector : Component
{
    [Authored]
    internal CursorNavigator _cursorNavigator = null!;

    [Authored]
    internal UIMapDaridIconMenu _daridIconMenu = null!;

    [Authored]
    internal MapCursorSelection _mapCursorSelectionTemplate = null!;

    // Maximum distances of an icon from the cursor, in canvas units. The shorter distance applies while another icon is selected.
    [Authored]
    internal float _selectMinDistance = 150f;

    [Authored]
    internal float _selectMinDistanceShorter = 50f;

    private readonly List<MapCursorSelection> _createdSelectionList = [];
    private MapInfo? _currentMapInfo;

    private UIMapDaridIcon? CurrentIcon => GetMapDaridIcon(_currentMapInfo);

    public static UIMapDaridIcon? GetMapDaridIcon(MapInfo? mapInfo) => mapInfo?.DaridIcon is { } icon && icon != null ? icon : null;

    public static MapCursorSelection? GetMapCursorSelection(MapInfo? mapInfo) => GetMapDaridIcon(mapInfo)?.MapCursorSelection;

    public void InitAtGameModeStart()
    {
        if (SelectableUIHighlighterManager.TryGetInstance is { } highlighter)
            highlighter.SelectableChanged += OnSelectableChanged;
        _cursorNavigator.MustUpdateSelection += UpdateCurrentSelection;
        _cursorNavigator.ActivationChange += OnActivationChange;
        _cursorNavigator.InteractableChange += OnInteractableChange;
    }

    public void UninitForGameModeStop()
    {
        if (SelectableUIHighlighterManager.TryGetInstance is { } highlighter)
            highlighter.SelectableChanged -= OnSelectableChanged;
        if (_cursorNavigator != null)
        {
            _cursorNavigator.MustUpdateSelection -= UpdateCurrentSelection;
            _cursorNavigator.ActivationChange -= OnActivationChange;
            _cursorNavigator.InteractableChange -= OnInteractableChange;
        }
        GetMapCursorSelection(_currentMapInfo)?.Unselect();
        _currentMapInfo = null;
        _createdSelectionList.Clear();
    }

    /// <summary>
    /// Selects the icon nearest to the cursor, or none if all are too far away. Replacing a selected icon requires a shorter distance.
    /// </summary>
    public void UpdateCurrentSelection()
    {
        if (!_cursorNavigator.IsInteractable())
        {
            if (_currentMapInfo is not null)
                NoSelection();
            return;
        }
        if (_currentMapInfo is { Visible: false })
            _currentMapInfo = null;
        UIMapDaridIcon? current = CurrentIcon;
        UIMapDaridIcon? found = FindSightClosestIcon(out float distance);
        if (
            current?.ButtonNormal is { } button
            && GetSightDistanceToIconBound(button.Transform, _cursorNavigator.SightRoot.LocalPosition) > _selectMinDistance
        )
        {
            NoSelection();
            return;
        }
        if (found is not null && distance > (current is null ? _selectMinDistance : _selectMinDistanceShorter))
            found = current;
        if (!ReferenceEquals(found, current))
            ChangeSelectionIfPossible(found);
        if (CurrentIcon is not { } chosen || SelectableUIHighlighterManager.TryGetInstance is not { } highlighter)
            return;
        SceneObject selectable = chosen.Selectable!.SceneObject;
        if (!ReferenceEquals(highlighter.CurrentSelectableObject, selectable))
            ChangeSelectionIfPossible(chosen);
        if (chosen.MapCursorSelection is not { } frame || frame.IsInactiveOrFadingOut())
            ApplySelectionUIIfMapDaridIcon(selectable);
    }

    /// <param name="distance">In canvas units, or the maximum value if there is no icon.</param>
    public UIMapDaridIcon? FindSightClosestIcon(out float distance)
    {
        distance = float.MaxValue;
        UIMapDaridIcon? closest = null;
        foreach (UIDaridIcon candidate in _daridIconMenu.CurrentIcons)
        {
            if (candidate is not UIMapDaridIcon icon)
                continue;
            if (icon.Selectable == null)
            {
                Logger.LogWarning(nameof(CursorDaridIconSelector), $"There's no selectable on this icon : {icon.Name}, you must add one");
                continue;
            }
            if (
                icon.ButtonNormal is null
                || !icon.SceneObject.ActiveInHierarchy
                || !icon.Selectable.IsInteractable()
                || !icon.IsBoundsOnScreen()
            )
                continue;
            float away = GetSightDistanceToIconBound(icon.ButtonNormal.Transform, _cursorNavigator.GetSightPosition());
            if (away < distance)
            {
                closest = icon;
                distance = away;
            }
        }
        return closest;
    }

    /// <summary>Returns the distance of a point from an icon's edge, or 0 inside it.</summary>
    public float GetSightDistanceToIconBound(Transform iconTransform, Vector3 point)
    {
        Bounds bounds = UITools.CalculateRelativeRectTransformBounds(_daridIconMenu.Transform, iconTransform);
        return Vector2.Distance((Vector2)bounds.ClosestPoint(point), (Vector2)point);
    }

    public MapCursorSelection? GetOrCreateMapCursorSelection(MapInfo mapInfo)
    {
        if (GetMapDaridIcon(mapInfo) is not { } icon)
            return null;
        if (icon.MapCursorSelection is { } existing && existing != null)
            return existing;
        MapCursorSelection made = Clone(_mapCursorSelectionTemplate, icon.SelectionBoundingBox);
        made.SetDaridIcon(icon);
        _createdSelectionList.Add(made);
        icon.MapCursorSelection = made;
        return made;
    }

    public void ForceSelectableToHandler(SceneObject selection) => _daridIconMenu.ForceSelectable(selection);

    public void ForceHideAllCursorSelections()
    {
        foreach (MapCursorSelection selection in _createdSelectionList)
            if (selection != null)
                selection.ForceHide();
    }

    protected override void OnDestroy() => UninitForGameModeStop();

    private void NoSelection()
    {
        ForceSelectableToHandler(_cursorNavigator.SightRoot.SceneObject);
        GetMapCursorSelection(_currentMapInfo)?.Unselect();
        _currentMapInfo = null;
    }

    private void ChangeSelectionIfPossible(UIMapDaridIcon? newIcon)
    {
        if (!CursorNavigator.IsInCorrectContextOrFocus())
            return;
        if (newIcon is null)
        {
            NoSelection();
            return;
        }
        if (!ReferenceEquals(newIcon.MapInfo, _currentMapInfo))
            GetMapCursorSelection(_currentMapInfo)?.Unselect();
        _currentMapInfo = newIcon.MapInfo;
        SceneObject chosen = newIcon.Selectable!.SceneObject;
        // The cursor is at the icon already, so the camera needn't move there.
        UIMapDaridIconSelectable.TravelOnSelect = false;
        ForceSelectableToHandler(chosen);
        ApplySelectionUIIfMapDaridIcon(chosen);
    }

    private void ApplySelectionUIIfMapDaridIcon(SceneObject? chosen)
    {
        if (!_cursorNavigator.IsInteractable() || chosen == null)
            return;
        if (chosen.GetComponent<UIMapDaridIconSelectable>()?.DaridIcon is not UIMapDaridIcon { MapInfo: { } place })
            return;
        if (!ReferenceEquals(place, _currentMapInfo))
            GetMapCursorSelection(_currentMapInfo)?.Unselect();
        _currentMapInfo = place;
        if (GetOrCreateMapCursorSelection(place) is { } frame && frame.IsInactiveOrFadingOut())
            frame.Select();
    }

    private void OnSelectableChanged(SceneObject? now, SceneObject? before) => ApplySelectionUIIfMapDaridIcon(now);

    private void OnActivationChange(bool isActive)
    {
        if (!isActive)
            ForceHideAllCursorSelections();
    }

    private void OnInteractableChange(bool isInteractable)
    {
        if (!isInteractable || GetMapCursorSelection(_currentMapInfo) is not { } frame)
            return;
        if (frame.IsInactiveOrFadingOut())
            _cursorNavigator.ForceSightPosition(Vector3.Zero);
        // Get the selection again, because moving the cursor may have selected another icon.
        GetMapCursorSelection(_currentMapInfo)?.FadeIn();
    }
}
