namespace Map;

/// <summary>Settings for placing elements on the map's ground in the editor. The game itself never reads them.</summary>
public sealed class MapPlacer : Component
{
    [Authored]
    internal Map? _map;

    /// <summary>The meshes on which elements may stand.</summary>
    [Authored]
    internal List<MeshFilter> _groundList = []; // Stored; nothing reads it.

    [Authored]
    internal bool _useSnap = true; // Stored; nothing reads it.

    /// <summary>Metres above and below an element within which the ground is searched.</summary>
    [Authored]
    internal float _snapRayCastDistance = 40f; // Stored; nothing reads it.

    [Authored]
    internal bool _showAllTracks; // Stored; nothing reads it.

    public Map? Map => _map.Alive;
    public List<MeshFilter> GroundList => _groundList;
    public bool UseSnap => _useSnap;
    public float SnapRayCastDistance => _snapRayCastDistance;
    public bool ShowAllTracks => _showAllTracks;
}

/// <summary>Marks the handles that an editor tool draws for a <see cref="MapPlacer"/>.</summary>
public class MapPlacerHandlers;
