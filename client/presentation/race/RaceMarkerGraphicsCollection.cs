using System.Collections;

/// <summary>Loads the looks of markers for the kind of road that is raced on.</summary>
public sealed class RaceMarkerGraphicsCollection : DataAsset
{
    private static readonly int RoadTypeCount = Enum.GetValues<RoadType>().Length;

    /// <summary>The bundle for each kind of road; empty where markers aren't seen.</summary>
    [Authored] internal string[] _graphicsAssetBundlePaths = new string[RoadTypeCount];

    private readonly RaceMarkerGraphics?[] _graphics = new RaceMarkerGraphics?[RoadTypeCount];
    private readonly IAsyncRef?[] _arefs = new IAsyncRef?[RoadTypeCount];
    private Listeners<Action<RaceMarkerGraphics?>> _graphicsLoadedEvent;

    /// <summary>The models are loaded. Raised with nothing when the bundle can't be used.</summary>
    public event Action<RaceMarkerGraphics?> GraphicsLoadedEvent
    {
        add => _graphicsLoadedEvent.Add(value);
        remove => _graphicsLoadedEvent.Remove(value);
    }

    public bool IsMarkerGraphicsLoaded(RoadType roadType) => _graphics[(int)roadType] != null;
    public RaceMarkerGraphics? GetMarkerGraphics(RoadType roadType) => _graphics[(int)roadType];

    public void LoadMarkerGraphics(RoadType roadType) => RoutineManager.Start(LoadRoutine(roadType));

    public void UnloadMarkerGraphics(RoadType roadType)
    {
        _graphics[(int)roadType] = null;
        _arefs[(int)roadType]?.Unref();
        _arefs[(int)roadType] = null;
    }

    private IEnumerator LoadRoutine(RoadType roadType)
    {
        var reference = new IAsyncRef { FilePath = _graphicsAssetBundlePaths[(int)roadType] ?? "" };
        _arefs[(int)roadType] = reference;
        if (reference.FilePath.Length > 0) yield return reference.LoadAsync();
        // Unloaded meanwhile.
        if (_arefs[(int)roadType] is null) yield break;
        _graphics[(int)roadType] = reference.Asset is RaceMarkerGraphics loaded ? Clone(loaded) : null;
        _graphicsLoadedEvent.Alive?.Invoke(_graphics[(int)roadType]);
    }
}
