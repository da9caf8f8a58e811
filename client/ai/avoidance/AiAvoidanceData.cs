namespace Zorvik.Ai;

/// <summary>How much room a car had at its sides lately.</summary>
public sealed class AiAvoidanceData
{
    public AiAvoidanceData(int savedLateralDistancesCount, float ttlcSamplingPeriod) =>
        Reset(savedLateralDistancesCount, ttlcSamplingPeriod);

    public void Reset(int savedLateralDistancesCount, float ttlcSamplingPeriod)
    {
    }

    public void Delete()
    {
    }
}
