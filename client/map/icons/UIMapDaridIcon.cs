using Map;

namespace Zorvik.UI;

/// <summary>The icon of a place on the world map.</summary>
public sealed class UIMapDaridIcon : UIDaridIcon
{
    /// <summary>The cursor frames it.</summary>
    [Authored] internal UiRect _selectionBoundingBox = null!;

    public UiRect SelectionBoundingBox => _selectionBoundingBox;
    public MapInfo? MapInfo { get; set; }

    /// <summary>None until the cursor was here.</summary>
    public MapCursorSelection? MapCursorSelection { get; set; }
}

/// <inheritdoc/>
public sealed class UIMapDaridIconSelectable : UIDaridIconSelectable;

/// <summary>The icons of the world map.</summary>
public sealed class UIMapDaridIconMenu : UIDaridIconMenu
{
    [Authored(Optional = true)] internal UiRect? _cursorParent;

    /// <summary>The map's cursor lies in it.</summary>
    public UiRect? CursorParent => _cursorParent != null ? _cursorParent : null;

    public void AddIcon(UIMapDaridIcon icon, MapInfo place)
    {
        AddIcon(icon, place.Transform);
        (icon.MapInfo, place.DaridIcon) = (place, icon);
    }

    public void ForceSelection(MapInfo place) => ForceSelectable(place.DaridIcon?.Selectable.SceneObject);
}
