using Vehicle;

namespace Zorvik.Kivo.Race;

/// <summary>Times a racer of the series, and tells when he may lower his car's drag.</summary>
public class KivoRacerProgression : RacerProgression
{
    private static Listeners<Action<Actor>> _enableDRSEvent, _disableDRSEvent;

    /// <summary>Any racer's car may do so from now on.</summary>
    public static event Action<Actor> EnableDRSEvent { add => _enableDRSEvent.Add(value); remove => _enableDRSEvent.Remove(value); }

    /// <summary>The zone for it ends.</summary>
    public static event Action<Actor> DisableDRSEvent { add => _disableDRSEvent.Add(value); remove => _disableDRSEvent.Remove(value); }
}
