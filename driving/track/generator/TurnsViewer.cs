namespace Zorvik.TrackNetwork.Generator;

/// <summary>Settings for the turns that tools display, and their colours.</summary>
[Storable]
public sealed class TurnsViewer
{
    private static readonly List<Color> _gizmoColors = [];

    [Authored]
    internal bool _enabled;

    /// <summary>The maximum radius in metres.</summary>
    [Authored]
    internal float _maxCurvatureRadius = 80f;

    /// <summary>In degrees.</summary>
    [Authored]
    internal float _minAngle = 120f;

    public bool Enabled
    {
        get => _enabled;
        set => _enabled = value;
    }

    public float MaxCurvatureRadius
    {
        get => _maxCurvatureRadius;
        set => _maxCurvatureRadius = value;
    }

    public float MinAngle
    {
        get => _minAngle;
        set => _minAngle = value;
    }

    /// <summary>Returns the colour of a turn. It is random, but doesn't change.</summary>
    public static Color GetGizmoColor(int index)
    {
        while (_gizmoColors.Count <= index)
            _gizmoColors.Add(new Color(Random.Shared.NextSingle(), Random.Shared.NextSingle(), Random.Shared.NextSingle()));
        return _gizmoColors[index];
    }
}
