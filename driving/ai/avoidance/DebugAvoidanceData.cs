/*
 * Keeps one set of debug switches per opponent, keyed by its Dynamics, which Initialize rebuilds
 * and Delete empties.
 */
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Settings for the debug display of how an AI driver avoids other cars.</summary>
public sealed class DebugAvoidanceData(int maxOpponentsCount)
{
    public bool DisplayMapsBounds { get; set; }
    public Dictionary<Dynamics, DebugOpponentAvoidanceData> DebugDynamicsToOpponentData { get; } = new(maxOpponentsCount);

    public void Initialize(OpponentRaceData[] opponentRaceDataArray)
    {
        // Add throws on an existing key, so without this a second call with the same cars would
        // fail.
        DebugDynamicsToOpponentData.Clear();
        foreach (OpponentRaceData opponent in opponentRaceDataArray)
            DebugDynamicsToOpponentData.Add(opponent.Dynamics!, new DebugOpponentAvoidanceData(opponent.Dynamics!));
    }

    public void Delete() => DebugDynamicsToOpponentData.Clear();
}
