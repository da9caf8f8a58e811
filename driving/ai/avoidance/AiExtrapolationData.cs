/*
 * Keeps a fixed number of predictions for one car in an array that copies of the struct share, so
 * a write through one copy shows in the others, and picks the valid prediction nearest to a
 * requested time.
 */
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>The predicted positions of one car.</summary>
public readonly struct AiExtrapolationData(Dynamics dynamics, int extrapolationsCount)
{
    /// <summary>
    /// Its array is null: InvalidateData then does nothing, but a lookup or a write throws.
    /// </summary>
    public static readonly AiExtrapolationData Null = default;

    private readonly PositionExtrapolationData[] _extrapolationDatas = new PositionExtrapolationData[extrapolationsCount];

    public Dynamics Dynamics { get; } = dynamics;

    public void InvalidateData()
    {
        foreach (ref PositionExtrapolationData data in _extrapolationDatas.AsSpan())
            data.Invalidate();
    }

    public void SetExtrapolationData(int index, in PositionExtrapolationData data) => _extrapolationDatas[index] = data;

    /// <summary>
    /// Copies into this array, which must be at least as long as the other one, or CopyTo throws.
    /// </summary>
    public void Clone(AiExtrapolationData other) => other._extrapolationDatas.CopyTo(_extrapolationDatas, 0);

    /// <summary>Finds the prediction closest to a time, in seconds from now.</summary>
    public bool GetPositionExtrapolationData(float extrapolationTime, out PositionExtrapolationData positionExtrapolationData)
    {
        int nearest = -1;
        float least = float.MaxValue;
        for (int i = 0; i < _extrapolationDatas.Length; i++)
        {
            ref readonly PositionExtrapolationData data = ref _extrapolationDatas[i];
            float difference = MathF.Abs(data._extrapolationTime - extrapolationTime);
            // On a tie the lower index wins, because the comparison is strict.
            if (data._isValid && difference < least)
            {
                least = difference;
                nearest = i;
            }
        }
        positionExtrapolationData = nearest < 0 ? PositionExtrapolationData.Null : _extrapolationDatas[nearest];
        return nearest >= 0;
    }
}
