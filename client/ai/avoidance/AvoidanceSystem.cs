using Zorvik.Ai.Settings;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>How a driver sees the other cars.</summary>
public sealed class AvoidanceSystem
{
    public AvoidanceSystem(
        IStatesAiBehaviour aiBehaviour, RaceAvoidanceSettings raceAvoidanceSettings, AvoidanceMapSettings avoidanceMapSettings)
    {
    }

    /// <summary>Where the cars will be.</summary>
    public AiExtrapolationDataContainer? AiExtrapolationDataContainer { get; set; }

    public bool IsReady() => false;

    /// <summary>Begins anew.</summary>
    public void Start()
    {
    }

    public void InitAvoidanceData(bool reset)
    {
    }

    /// <param name="time">In seconds of the driver's clock.</param>
    public bool IsExtrapolationDataRequired(float time) => false;

    public void AddDynamicsToIgnoreAvoidanceList(Dynamics dynamics)
    {
    }

    public void RemoveDynamicsToIgnoreAvoidanceList(Dynamics dynamics)
    {
    }

    public void Delete()
    {
    }
}
