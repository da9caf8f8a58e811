using Zorvik.Ai;
using Zorvik.Kivo.Race;

namespace Zorvik.Kivo.Ai;

/// <summary>A director that can make the rivals finish a lap in a given time.</summary>
public sealed class KivoAiDirector : IAiDirector
{
    /// <summary>Makes all rivals finish their first lap in about this time.</summary>
    /// <param name="timeObjective">In seconds. At 0 all drive as fast as they can.</param>
    public void AddFinishWithTimeDirectives(IKivoRaceMode raceMode, float timeObjective)
    {
        if (timeObjective <= 0f)
            return;
        foreach (Racer racer in raceMode.Racers)
            if (racer.Actor is { HasDynamics: true, Dynamics.IsHero: false })
                AddDirective(new KivoFinishLapWithTimeDirective(racer, timeObjective, lapsCount: 1));
    }
}
