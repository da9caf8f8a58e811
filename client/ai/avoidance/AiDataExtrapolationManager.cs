using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Foresees where the cars will be.</summary>
public sealed class AiDataExtrapolationManager(List<Dynamics> dynamicsList, int stepsCount, float timeBetweenExtrapolations)
{
    public AiExtrapolationDataContainer DataContainer { get; } = new(dynamicsList, stepsCount);

    /// <summary>It is time for it again.</summary>
    public bool CanComputeData(float time) => timeBetweenExtrapolations < 0f;

    public void OnBeforeDataComputation() => DataContainer.ClearData();

    public void PrepareExtrapolationParameters(float timeStep, List<float> extrapolationTimes)
    {
    }

    /// <summary>For one car, on any thread.</summary>
    public void ComputeExtrapolationData(int vehicleIndex)
    {
    }

    public void ComputeAllExtrapolationData()
    {
    }

    public void OnDataComputed(float time)
    {
    }
}
