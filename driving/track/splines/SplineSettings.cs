/*
 * Holds the display options of a spline as stored fields behind properties. Spline.Settings adds
 * this component with the defaults below if the object has none. The setters for road, side and
 * objects go through Show, which also invalidates the current track; the other setters only store
 * their value.
 */
namespace Zorvik.TrackCommon;

/// <summary>Settings for displaying a spline and its road in tools.</summary>
public sealed class SplineSettings : Component
{
    // Stored; only _showRoad, _showSide, _showObjects and _mergeMeshes are read.
    [Authored]
    internal bool _showEditor = true;

    [Authored]
    internal bool _showTangents = true;

    [Authored]
    internal bool _showTwists = true;

    [Authored]
    internal bool _showWidths = true;

    [Authored]
    internal bool _showPositions = true;

    [Authored]
    internal bool _showCurve = true;

    [Authored]
    internal bool _showOnlySelecteds = true;

    /// <summary>
    /// Starts off, unlike the other show flags.
    /// </summary>
    [Authored]
    internal bool _showSmoothCurve;

    [Authored]
    internal bool _showRoad = true;

    [Authored]
    internal bool _showSide = true;

    [Authored]
    internal bool _showObjects = true;

    [Authored]
    internal float _cameraDistance = 10f;

    [Authored]
    internal float _cameraRotation = 10f;

    [Authored]
    internal float _cameraHeight = 5f;

    [Authored]
    internal bool _mergeMeshes = true;

    public bool ShowEditor
    {
        get => _showEditor;
        set => _showEditor = value;
    }

    public bool ShowTangents
    {
        get => _showTangents;
        set => _showTangents = value;
    }

    public bool ShowTwists
    {
        get => _showTwists;
        set => _showTwists = value;
    }

    public bool ShowWidths
    {
        get => _showWidths;
        set => _showWidths = value;
    }

    public bool ShowPositions
    {
        get => _showPositions;
        set => _showPositions = value;
    }

    public bool ShowCurve
    {
        get => _showCurve;
        set => _showCurve = value;
    }

    /// <summary>
    /// The backing field has a different name, _showOnlySelecteds, so a search for one name misses
    /// the other.
    /// </summary>
    public bool ShowSelecteds
    {
        get => _showOnlySelecteds;
        set => _showOnlySelecteds = value;
    }

    public bool ShowSmoothCurve
    {
        get => _showSmoothCurve;
        set => _showSmoothCurve = value;
    }

    // Changing these makes tools rebuild the track without the hidden parts.

    public bool ShowRoad
    {
        get => _showRoad;
        set => Show(ref _showRoad, value);
    }

    public bool ShowSide
    {
        get => _showSide;
        set => Show(ref _showSide, value);
    }

    public bool ShowObjects
    {
        get => _showObjects;
        set => Show(ref _showObjects, value);
    }

    public float CameraDistance
    {
        get => _cameraDistance;
        set => _cameraDistance = value;
    }

    public float CameraRotation
    {
        get => _cameraRotation;
        set => _cameraRotation = value;
    }

    public float CameraHeight
    {
        get => _cameraHeight;
        set => _cameraHeight = value;
    }

    /// <summary>
    /// Setting this doesn't invalidate the track, so a change alone doesn't mark it for rebuilding.
    /// </summary>
    public bool MergeMeshes
    {
        get => _mergeMeshes;
        set => _mergeMeshes = value;
    }

    /// <summary>
    /// Takes the field by reference so that the three setters share one path. There is no check for
    /// an unchanged value: assigning true to a flag that is already true still invalidates the
    /// track.
    /// </summary>
    private static void Show(ref bool part, bool isShown)
    {
        // Stored before SetInvalid, so that code reacting to that call reads the new value.
        part = isShown;
        // The track comes from the static Current property, not from this component's own object.
        // Without a current track, the value is just stored.
        if (OlderTrack.Track.Current is { } track)
            track.SetInvalid();
    }
}
