/*
 * Describes which race a session drives and whether it is enabled, and builds the data object with
 * which SandboxRaceMode runs one step of it.
 */
using RaceData;
using Zorvik.Catalogs;

namespace Zorvik.Race.Sandbox;

/// <summary>One race of the catalog, repeated until the rules of its container end the session.</summary>
[Storable]
public class SandboxSession
{
    [Authored]
    internal bool _enabled = true;

    [Authored]
    internal int _raceId = -1;

    public bool Enabled
    {
        get => _enabled;
        set => _enabled = value;
    }

    public int RaceId
    {
        get => _raceId;
        set => _raceId = value;
    }

    /// <summary>
    /// Subclasses can override this to return a richer SandboxRaceData. The result refers to the
    /// session argument, not to this instance, so a caller has to pass the session it means.
    /// </summary>
    public virtual SandboxRaceData BuildRaceModeData(
        IRaceEvent? raceEvent,
        IRace race,
        RaceModeModifier raceModifier,
        SandboxPlayer player,
        SandboxSequence sequence,
        ISandboxSessionsContainer sessionContainer,
        SandboxSession session,
        int sessionStep,
        RaceModeDataParameters parameters,
        params PlayerVehicleData[] playerVehicles
    ) => new(raceEvent, race, raceModifier, player, sequence, sessionContainer, session, sessionStep, parameters, playerVehicles);
}
