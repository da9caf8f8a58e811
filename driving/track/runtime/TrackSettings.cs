/*
 * Stores what a track shows, along with display and camera values for tools. The setters for road,
 * side and objects go through Set, which also invalidates the track's block graph so that the
 * blocks are built again. The editor, curve and camera setters only store their value.
 */
using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>Selects which parts of a track are built and shown.</summary>
public sealed class TrackSettings
{
    [DtdSerializeField]
    private bool _showRoad = true;

    [DtdSerializeField]
    private bool _showSide = true;

    [DtdSerializeField]
    private bool _showObjects = true;

    /// <summary>
    /// Null after the parameterless constructor unless deserialization fills it. Without a track,
    /// changes invalidate nothing and MergeMeshes reads false.
    /// </summary>
    [DtdSerializeField]
    private Track? _track;
    /// <summary>
    /// Carries no serialization attribute, unlike the fields around it, so a new instance starts
    /// with true.
    /// </summary>
    private bool _mergeMeshes = true;

    // Display and camera settings for tools.
    [DtdSerializeField]
    private bool _showEditor = true;

    [DtdSerializeField]
    private bool _showSmoothCurve;

    [DtdSerializeField]
    private float _cameraDistance = 10f;

    [DtdSerializeField]
    private float _cameraRotation = 10f;

    [DtdSerializeField]
    private float _cameraHeight = 5f;

    public TrackSettings() { }

    public TrackSettings(Track track) => _track = track;

    public bool ShowRoad
    {
        get => _showRoad;
        set => Set(ref _showRoad, value);
    }

    public bool ShowSide
    {
        get => _showSide;
        set => Set(ref _showSide, value);
    }

    public bool ShowObjects
    {
        get => _showObjects;
        set => Set(ref _showObjects, value);
    }

    public bool ShowEditor
    {
        get => _showEditor;
        set => _showEditor = value;
    }

    public bool ShowSmoothCurve
    {
        get => _showSmoothCurve;
        set => _showSmoothCurve = value;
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

    /// <summary>Whether the meshes of a block are merged. Always false if the track's profile doesn't allow it.</summary>
    public bool MergeMeshes
    {
        // The stored wish and the profile must both allow merging, so reading can give false right
        // after true was set.
        get => _mergeMeshes && _track is { Profile.CanMergeMeshes: true };
        set => _mergeMeshes = value;
    }

    /// <summary>
    /// Takes the field by reference so that one helper serves all three switches. It doesn't
    /// compare values: setting the same value again also invalidates the blocks.
    /// </summary>
    private void Set(ref bool field, bool value)
    {
        field = value;
        _track?.BlockSplineGraph.Invalidate();
    }
}
