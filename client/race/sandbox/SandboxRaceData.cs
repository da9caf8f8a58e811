using RaceData;
using Zorvik.Catalogs;

namespace Zorvik.Race.Sandbox;

/// <summary>The data of a race in a sandbox session. These sessions run without a human driver, see <see cref="SandboxPlayer"/>.</summary>
/// <param name="sessionStep">Index of the race within the session, from 0.</param>
public class SandboxRaceData(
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
)
    : RaceModeData(
        raceEvent,
        race,
        raceModifier,
        parameters,
        NoWearDownPerBlock,
        raceSettingsOverride: null,
        extraCustomData: null,
        playerVehicles
    )
{
    public SandboxPlayer Player => player;
    public SandboxSequence Sequence => sequence;
    public ISandboxSessionsContainer SessionContainer => sessionContainer;
    public SandboxSession Session => session;
    public int SessionStep => sessionStep;
}
