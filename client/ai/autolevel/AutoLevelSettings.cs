using RaceSettings;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace AutoLevel;

/// <summary>Settings of <see cref="AIAutoLevelManager"/>.</summary>
public sealed class AutoLevelSettings : StoredRecord
{
    // Older files store the curve as bytes.
    [DtdSerializeField]
    internal List<byte> _ratioWeightsRawData = [];

    [DtdSerializeField]
    internal int _ratioWeightsKeyCount;

    [DtdSerializeField]
    internal List<SerializableKeyframe> _ratioWeightsKeyframes = [];

    [DtdSerializeField]
    internal int _currentVersion = StoredCurve.RawVersion;

    [DtdSerializeField]
    internal float _discardRatioThreshold = 1f;

    [DtdSerializeField]
    internal int _maxSavedRaces = 20;

    [DtdSerializeField]
    internal float _overshootRatio = 0.005f; // Stored; nothing reads it.

    [DtdSerializeField]
    internal List<int> _excludedEvents = [];

    [DtdSerializeField]
    internal List<DerbyDifficultyTier> _derbyDifficultyTiers = []; // Stored; nothing reads it.

    private AnimationCurve _ratioWeights = new();

    /// <summary>The weight of a race by its age. The x-axis runs from 0 for old races to 1 for the latest.</summary>
    public AnimationCurve RatioWeigths => _ratioWeights;

    /// <summary>Races that differ this much from the prediction aren't used for later predictions.</summary>
    public float DiscardRatioThreshold => _discardRatioThreshold;
    public int MaxSavedRaces => _maxSavedRaces;
    public float OvershootRatio => _overshootRatio;

    /// <summary>Ids of the race events that shouldn't be used for predictions.</summary>
    public List<int> ExcludedEvents => _excludedEvents;
    public List<DerbyDifficultyTier> DerbyDifficultyTiers => _derbyDifficultyTiers;

    public void OnPreSerialize(ICatalog catalog) => SaveRatioWeights();

    public void OnPostDeserialize(ICatalog catalog) => LoadRatioWeights();

    public void SaveRatioWeights()
    {
        SerializableKeyframe.ExtractFromAnimationCurve(_ratioWeights, ref _ratioWeightsKeyframes);
        _currentVersion = StoredCurve.KeyframeVersion;
    }

    public void LoadRatioWeights()
    {
        if (_currentVersion == StoredCurve.RawVersion)
            _ratioWeights = StoredCurve.FromRaw(_ratioWeightsRawData, _ratioWeightsKeyCount);
        else if (_currentVersion == StoredCurve.KeyframeVersion)
            SerializableKeyframe.ApplyToAnimationCurve(ref _ratioWeights, _ratioWeightsKeyframes);
        else
        {
            _ratioWeights = new AnimationCurve();
            Logger.LogWarning(nameof(AutoLevelSettings), $"Weights of version {_currentVersion} can't be read");
        }
    }
}

public sealed class DerbyDifficultyTier : StoredRecord, IComparable<DerbyDifficultyTier>
{
    [DtdSerializeField]
    internal float _startingCoef = 1f;

    [DtdSerializeField]
    internal int _offsetShift; // Stored; nothing reads it.

    public float StartingCoef => _startingCoef;
    public int DifficultyShift => _offsetShift;

    public int CompareTo(DerbyDifficultyTier? other) => _startingCoef.CompareTo(other?._startingCoef ?? float.NegativeInfinity);
}
