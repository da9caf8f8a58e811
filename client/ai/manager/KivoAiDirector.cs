using Zorvik.Ai;

namespace Zorvik.Kivo.Ai;

/// <summary>The director of the series' races.</summary>
public sealed class KivoAiDirector : IAiDirector
{
    /// <summary>All but the player are to finish a lap in about that time.</summary>
    /// <param name="timeObjective">In seconds.</param>
    public void AddFinishWithTimeDirectives(Race.IKivoRaceMode raceMode, float timeObjective)
    {
    }
}
