using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>What to show of one other car.</summary>
public sealed class DebugOpponentAvoidanceData(Dynamics dynamics)
{
    /// <summary>The car's name; empty for cars that live on workers.</summary>
    public string Name { get; } = IAiManager.DebugAI && !dynamics.IsSimulationMultiThreaded ? dynamics.Name : "";
    public bool DisplayAvoidanceMapInfluence { get; set; } = true;
    public bool DisplayMapsBounds { get; set; }
}
