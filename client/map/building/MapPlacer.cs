namespace Map;

/// <summary>How things are put onto the map's ground while it is made. The game itself never reads it.</summary>
public sealed class MapPlacer : Component
{
    [Authored(Optional = true)] internal Map? _map;

    /// <summary>What things may stand on.</summary>
    [Authored] internal List<MeshFilter> _groundList = []; // Stored; nothing reads it.
    [Authored] internal bool _useSnap = true; // Stored; nothing reads it.

    /// <summary>Metres above and below a thing in which the ground is looked for.</summary>
    [Authored] internal float _snapRayCastDistance = 40f; // Stored; nothing reads it.
    [Authored] internal bool _showAllTracks; // Stored; nothing reads it.

    public Map? Map => _map != null ? _map : null;
    public List<MeshFilter> GroundList => _groundList;
    public bool UseSnap => _useSnap;
    public float SnapRayCastDistance => _snapRayCastDistance;
    public bool ShowAllTracks => _showAllTracks;
}

/// <summary>Marks the handles that a tool draws for a <see cref="MapPlacer"/>.</summary>
public class MapPlacerHandlers;
