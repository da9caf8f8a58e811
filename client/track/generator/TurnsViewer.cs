namespace Zorvik.TrackNetwork.Generator;

/// <summary>Which turns tools make visible, and in which colours.</summary>
[Storable]
public sealed class TurnsViewer
{
    private static readonly List<Color> _gizmoColors = [];

    [Authored] internal bool _enabled;

    /// <summary>Turns wider than this, in metres, don't count.</summary>
    [Authored] internal float _maxCurvatureRadius = 80f;

    /// <summary>In degrees.</summary>
    [Authored] internal float _minAngle = 120f;

    public bool Enabled { get => _enabled; set => _enabled = value; }
    public float MaxCurvatureRadius { get => _maxCurvatureRadius; set => _maxCurvatureRadius = value; }
    public float MinAngle { get => _minAngle; set => _minAngle = value; }

    /// <summary>The colour of a turn, drawn by chance once: the same turn keeps it.</summary>
    public static Color GetGizmoColor(int index)
    {
        while (_gizmoColors.Count <= index)
            _gizmoColors.Add(new Color(Random.Shared.NextSingle(), Random.Shared.NextSingle(), Random.Shared.NextSingle()));
        return _gizmoColors[index];
    }
}
