using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Where each car will be.</summary>
public sealed class AiExtrapolationDataContainer
{
    public AiExtrapolationDataContainer(List<Dynamics> dynamicsList, int stepsCount) => VehiclesCount = dynamicsList.Count;

    public int VehiclesCount { get; }

    public void ClearData()
    {
    }

    public void Delete()
    {
    }
}
