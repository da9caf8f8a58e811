using RaceSettings;
using Zorvik.Catalogs;
using Zorvik.Serialization;

/// <summary>Rates how difficult a championship is for a car, by comparing their performance indices.</summary>
public sealed class IPDifficultySettings : StoredRecord
{
    // Older files store the curves as bytes.
    [DtdSerializeField]
    internal List<List<byte>> _difficultyCurveListRawData = [];

    [DtdSerializeField]
    internal List<int> _difficultyCurveListKeyCount = [];

    [DtdSerializeField]
    internal List<List<SerializableKeyframe>> _difficultyCurveListKeyframes = [];

    [DtdSerializeField]
    internal int _currentVersion = StoredCurve.RawVersion;

    /// <summary>
    /// One curve for each difficulty except the highest. X: the championship's performance index. Y: how much lower the car's index may be.
    /// </summary>
    internal List<AnimationCurve> _difficultyCurveList = [];

    public int GetMaxDifficulty() => _difficultyCurveList.Count + 1;

    /// <summary>Returns the difficulty of a championship for a car, from 1 (the easiest).</summary>
    public int GetDifficulty(int vehicleIp, int championshipIp)
    {
        float gap = championshipIp - vehicleIp;
        int level = _difficultyCurveList.FindIndex(curve => gap <= curve.Evaluate(championshipIp));
        return level >= 0 ? level + 1 : GetMaxDifficulty();
    }

    public void OnPreSerialize(ICatalog catalog) => SaveRatioWeights();

    public void OnPostDeserialize(ICatalog catalog) => LoadRatioWeights();

    public void SaveRatioWeights()
    {
        _difficultyCurveListKeyframes.Clear();
        foreach (AnimationCurve curve in _difficultyCurveList)
        {
            List<SerializableKeyframe> keyframes = [];
            SerializableKeyframe.ExtractFromAnimationCurve(curve, ref keyframes);
            _difficultyCurveListKeyframes.Add(keyframes);
        }
        _currentVersion = StoredCurve.KeyframeVersion;
    }

    public void LoadRatioWeights()
    {
        bool isRaw = StoredCurve.IsRaw(_currentVersion);
        _difficultyCurveList.Clear();
        if (isRaw)
        {
            for (int i = 0; i < _difficultyCurveListRawData.Count; i++)
                _difficultyCurveList.Add(StoredCurve.FromRaw(_difficultyCurveListRawData[i], _difficultyCurveListKeyCount[i]));
            return;
        }
        foreach (List<SerializableKeyframe> keyframes in _difficultyCurveListKeyframes)
        {
            var curve = new AnimationCurve();
            SerializableKeyframe.ApplyToAnimationCurve(ref curve, keyframes);
            _difficultyCurveList.Add(curve);
        }
    }
}
