/*
 * Keeps one entry per car and finds it by comparing Dynamics references, then leaves the choice of
 * the prediction to the entry itself. Each slot has to be filled through AddExtrapolationData
 * before predictions can be stored in it. Both lookups report failure with false and a Null
 * result.
 */
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>The predicted positions of all cars.</summary>
public sealed class AiExtrapolationDataContainer
{
    private AiExtrapolationData[] _extrapolationData;

    /// <summary>Reserves entries for the cars, which have to be added one by one.</summary>
    public AiExtrapolationDataContainer(int vehiclesCount) => _extrapolationData = new AiExtrapolationData[vehiclesCount];

    public AiExtrapolationData[] ExtrapolationData => _extrapolationData;
    public int VehiclesCount => _extrapolationData.Length;

    public void AddExtrapolationData(Dynamics dynamics, int stepsCount, int vehicleIndex) =>
        _extrapolationData[vehicleIndex] = new AiExtrapolationData(dynamics, stepsCount);

    public void ClearData()
    {
        // The loop variable is a copy of the struct, but it shares the stored entry's array, so
        // the stored predictions are invalidated. Unfilled slots have no array and are passed
        // over.
        foreach (AiExtrapolationData data in _extrapolationData)
            data.InvalidateData();
    }

    public bool GetExtrapolationData(Dynamics dynamics, out AiExtrapolationData extrapolationData)
    {
        foreach (AiExtrapolationData data in _extrapolationData)
        {
            // A destroyed car counts as not found, even if its entry still holds valid
            // predictions.
            if (!ReferenceEquals(data.Dynamics, dynamics) || dynamics.IsDestroyed)
                continue;
            extrapolationData = data;
            return true;
        }
        extrapolationData = AiExtrapolationData.Null;
        return false;
    }

    /// <param name="extrapolationTime">In seconds from now. The closest predicted time is used.</param>
    public bool GetPositionExtrapolationData(
        Dynamics dynamics,
        float extrapolationTime,
        out PositionExtrapolationData positionExtrapolationData
    )
    {
        if (GetExtrapolationData(dynamics, out AiExtrapolationData data))
            return data.GetPositionExtrapolationData(extrapolationTime, out positionExtrapolationData);
        positionExtrapolationData = PositionExtrapolationData.Null;
        return false;
    }

    /// <summary>
    /// Leaves an empty array instead of null, so later lookups return false.
    /// </summary>
    public void Delete() => _extrapolationData = [];
}
