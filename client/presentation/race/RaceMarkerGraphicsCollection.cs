using System.Collections;

/// <summary>Loads the models that mark the start, the checkpoints and the finish of a race. Each type of road has its own models.</summary>
public sealed class RaceMarkerGraphicsCollection : DataAsset
{
    private static readonly int RoadTypeCount = Enum.GetValues<RoadType>().Length;

    /// <summary>Bundle path for each type of road. Empty where markers aren't shown.</summary>
    [Authored]
    internal string[] _graphicsAssetBundlePaths = new string[RoadTypeCount];

    private readonly RaceMarkerGraphics?[] _graphics = new RaceMarkerGraphics?[RoadTypeCount];
    private readonly IAsyncRef?[] _arefs = new IAsyncRef?[RoadTypeCount];
    private Listeners<Action<RaceMarkerGraphics?>> _graphicsLoadedEvent;

    /// <summary>Raised when loading has ended, with null if no models were loaded.</summary>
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
        if (reference.FilePath.Length > 0)
            yield return reference.LoadAsync();
        // The models were unloaded in the meantime.
        if (_arefs[(int)roadType] is null)
            yield break;
        _graphics[(int)roadType] = reference.Asset is RaceMarkerGraphics loaded ? Clone(loaded) : null;
        _graphicsLoadedEvent.Alive?.Invoke(_graphics[(int)roadType]);
    }
}
