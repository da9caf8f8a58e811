using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Settings for the debug display of one of the other cars.</summary>
public sealed class DebugOpponentAvoidanceData(Dynamics dynamics)
{
    /// <summary>The car's name; empty for cars that are simulated on worker threads.</summary>
    public string Name { get; } = IAiManager.DebugAI && !dynamics.IsSimulationMultiThreaded ? dynamics.Name : "";
    public bool DisplayAvoidanceMapInfluence { get; set; } = true;
    public bool DisplayMapsBounds { get; set; }
}
