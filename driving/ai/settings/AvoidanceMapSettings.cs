using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>Settings for the avoidance maps: strips across the road ahead, on which drivers choose their position.</summary>
public sealed class AvoidanceMapSettings(int uniqueID) : IUniqueAiSettings
{
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    /// <summary>The name that authors see.</summary>
    [DtdSerializeField]
    internal string _workName = "";

    /// <summary>The distances of the maps ahead of the car, in metres; 0 is at the car.</summary>
    [DtdSerializeField]
    internal List<float> _mapsDistances = [0f, 15f];

    /// <summary>Number of cells across the road.</summary>
    [DtdSerializeField]
    internal int _mapResolution = 64;

    // Times and periods are in seconds.
    [DtdSerializeField]
    internal float _opponentsExtrapolationTime = 0.2f;

    [DtdSerializeField]
    internal float _opponentsExtrapolationTimeStep = 0.02f; // Stored; nothing reads it.

    [DtdSerializeField]
    internal float _racingLineInfluenceUpdatePeriod = 0.1f;

    [DtdSerializeField]
    internal RacingLineInfluenceSettings _racingLineInfluenceSettings = new();

    [DtdSerializeField]
    internal float _avoidanceInfluenceUpdatePeriod = 0.1f;

    [DtdSerializeField]
    internal AvoidanceInfluenceSettings _avoidanceInfluenceSettings = new();

    public string WorkName => _workName;
    public List<float> MapsDistances => _mapsDistances;
    public int MapResolution => _mapResolution;
    public float OpponentsExtrapolationTime => _opponentsExtrapolationTime;
    public float OpponentsExtrapolationTimeStep => _opponentsExtrapolationTimeStep;
    public float RacingLineUpdatePeriod => _racingLineInfluenceUpdatePeriod;
    public RacingLineInfluenceSettings RacingLineInfluenceSettings => _racingLineInfluenceSettings;
    public float AvoidanceInfluenceUpdatePeriod => _avoidanceInfluenceUpdatePeriod;
    public AvoidanceInfluenceSettings AvoidanceInfluenceSettings => _avoidanceInfluenceSettings;

    public int MapsCount => _mapsDistances.Count;
    public int UniqueID => _uniqueID;

    public void OnPreSerialize(GeneralAiSettingsContainer container, object? data) =>
        _avoidanceInfluenceSettings.OnPreSerialize(container, data);

    public void OnPostDeserialize(GeneralAiSettingsContainer container, object? data)
    {
        // Stored settings may lack these.
        _mapsDistances ??= [];
        _racingLineInfluenceSettings ??= new();
        _avoidanceInfluenceSettings ??= new();
        _avoidanceInfluenceSettings.OnPostDeserialize(container, data);
    }
}
