using Zorvik.AI;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Event;

/// <summary>The opponents' strength in a session, for each league pool. A pool is a group of leagues with the same opponents.</summary>
public sealed class GPEventAIParams : StoredRecord
{
    [DtdSerializeField]
    internal AIParamsType _aiParamsType; // Stored; nothing reads it.

    [DtdSerializeField]
    internal List<GPEventAIParamsValue> _aiParamsValues = [];

    public enum AIParamsType
    {
        Single = 0,
        Range = 1,
    }

    public AIParamsType AiParamsType => _aiParamsType;

    /// <summary>Returns the performance index of the opponent at a grid position, counted from 1.</summary>
    public int ComputePI(int poolId, int position, int maxPosition)
    {
        if ((uint)poolId < (uint)_aiParamsValues.Count)
            return _aiParamsValues[poolId].ComputePI(position, 1, maxPosition);
        Logger.LogError(GetType().Name, $"No AI Param for league tier {poolId}");
        return 0;
    }

    public AiSetup? ComputeAiSetup(int poolId) =>
        (uint)poolId < (uint)_aiParamsValues.Count ? _aiParamsValues[poolId].ComputeAiSetup() : null;
}

/// <summary>The strength of the opponents, which is the same for all of them.</summary>
public class GPEventAIParamsValue : StoredRecord
{
    private protected const int StandardProfile = 1;

    [DtdSerializeField]
    internal int _pi;

    [DtdSerializeField]
    internal float _AIProfileRatio = 1f;

    public int PI => _pi;
    public float AIProfileRatio => _AIProfileRatio;

    public virtual int ComputePI(int position, int minPosition, int maxPosition) => _pi;

    public virtual AiSetup ComputeAiSetup() => CreateSetup(_AIProfileRatio);

    private protected AiSetup CreateSetup(float worstRatio) =>
        new(worstRatio, _AIProfileRatio, assistancesRatio: 1f, waitRatio: 1f, pursuitRatio: 1f, StandardProfile, StandardProfile);
}

/// <summary>
/// The strength of the opponents, which changes evenly along the grid. `PiMin` is the performance index at the first grid position, `PI` the one at
/// the last, even if `PI` is lower.
/// </summary>
public sealed class GPEventAIParamsValueRange : GPEventAIParamsValue
{
    [DtdSerializeField]
    internal int _piMin;

    [DtdSerializeField]
    internal float _AIProfileRatioMin = 1f;

    public int PiMin => _piMin;

    public override int ComputePI(int position, int minPosition, int maxPosition)
    {
        float part = minPosition == maxPosition ? 0f : Maths.Clamp01((position - minPosition) / (float)(maxPosition - minPosition));
        return (int)(_piMin + (_pi - _piMin) * part);
    }

    public override AiSetup ComputeAiSetup() => CreateSetup(_AIProfileRatioMin);
}
