/*
 * Tests in each late frame whether the places behind the map icons lie in the camera's view, and
 * hands those whose state changed to the map's IconVisibility. Places enter the list through
 * IconAdded, which filters them by type and gives them a sphere radius, and leave it through
 * IconRemoved. The subscriptions last from OnWake to OnDestroy.
 */
using Map;

namespace Zorvik.UI;

/// <summary>Hides map icons outside the camera's view.</summary>
[FrameOrder(399)]
public sealed class UIDaridIconFrustumCuller : Component
{
    [Authored]
    internal global::Map.Map? _map;

    [Authored]
    internal UIDaridIconMenu? _daridIconMenu;

    /// <summary>Types of icons that are culled.</summary>
    [Authored]
    internal List<UIMapDaridIconMenu.MapDaridIconType> _daridIconTypeFilter = [];

    // In metres.
    [Authored]
    internal float _defaultIconShpereRadius = 4f;

    [Authored]
    internal float _bigIconShpereRadius = 18f;

    [Authored]
    internal List<UIMapDaridIconMenu.MapDaridIconType> _bigDaridIconType = [];

    private readonly List<MapInfo> _mapInfoList = [];
    /// <summary>
    /// Reused between frames and cleared before each pass. ApplyVisibility gets this very list, so
    /// a receiver that needs the places later has to copy them.
    /// </summary>
    private readonly List<MapInfo> _changedList = [];
    private Camera? _currentCamera;

    protected override void OnWake()
    {
        if (_daridIconMenu == null)
            return;
        _daridIconMenu.IconAdded += OnIconAdded;
        _daridIconMenu.IconRemoved += OnIconRemoved;
        // Icons already in the menu take the same path as those announced later. OnIconAdded
        // ignores duplicates.
        foreach (UIDaridIcon icon in _daridIconMenu.CurrentIcons)
            OnIconAdded(icon);
    }

    protected override void OnLateFrame()
    {
        _currentCamera = CameraManager.MainFrameCurrentCamera;
        if (_currentCamera is not { } camera)
            return;
        _changedList.Clear();
        foreach (MapInfo place in _mapInfoList)
        {
            // A skipped place keeps its last culling state and is compared again once
            // VisibilityMarker is set.
            if (place == null || !place.VisibilityMarker)
                continue;
            // Anything but Outside counts as visible, so an icon whose sphere is cut by the view's
            // edge stays shown.
            bool visible =
                camera.IsSphereInFrustum(place.Transform.Position, place.CullingSphereRadius) != CameraExtensions.FrustumState.Outside;
            if (visible == place.CullingVisibilityMarker)
                continue;
            place.CullingVisibilityMarker = visible;
            _changedList.Add(place);
        }
        if (_changedList.Count > 0 && _map != null)
            _map.IconVisibility?.ApplyVisibility(_changedList);
    }

    protected override void OnDestroy()
    {
        _currentCamera = null;
        _mapInfoList.Clear();
        _changedList.Clear();
        if (_daridIconMenu != null)
        {
            _daridIconMenu.IconAdded -= OnIconAdded;
            _daridIconMenu.IconRemoved -= OnIconRemoved;
        }
        _map = null;
        _daridIconMenu = null;
    }

    private void OnIconAdded(UIDaridIcon icon)
    {
        if (icon is not UIMapDaridIcon { MapInfo: { } place } || !_daridIconTypeFilter.Contains(place.DaridIconType))
            return;
        // Set before the check for duplicates, so a place that is reported again gets its radius
        // anew.
        place.CullingSphereRadius = _bigDaridIconType.Contains(place.DaridIconType) ? _bigIconShpereRadius : _defaultIconShpereRadius;
        if (!_mapInfoList.Contains(place))
            _mapInfoList.Add(place);
    }

    private void OnIconRemoved(UIDaridIcon icon)
    {
        // Needs no type filter, as Remove does nothing for a place that isn't in the list.
        if (icon is UIMapDaridIcon { MapInfo: { } place })
            _mapInfoList.Remove(place);
    }
}
