/*
 * Carries the authored segment of a race weekend from the session into the data of the race.
 * BuildRaceModeData passes the segment to KivoSandboxRaceData along with its own arguments, and
 * KivoSandboxBackboneRules later reads it from there to choose the kind of start.
 */
using RaceData;
using Zorvik.Catalogs;
using Zorvik.Race.Sandbox;

namespace Zorvik.Kivo.Race.Sandbox;

/// <summary>A sandbox session for one part of a race weekend, for example qualifying.</summary>
[Storable]
public sealed class KivoSandboxSession : SandboxSession
{
    /// <summary>
    /// Read when the race data is built, so a later change doesn't reach data that already exists.
    /// </summary>
    [Authored]
    internal SegmentType _segmentType;

    public SegmentType SegmentType => _segmentType;

    public override SandboxRaceData BuildRaceModeData(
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
    ) =>
        new KivoSandboxRaceData(
            raceEvent,
            race,
            raceModifier,
            player,
            sequence,
            sessionContainer,
            session,
            sessionStep,
            parameters,
            _segmentType,
            playerVehicles
        );
}

public sealed class KivoSandboxSessionsContainer : BaseSandboxSessionsContainer<KivoSandboxSession>;

/// <summary>The data of a race in a <see cref="KivoSandboxSession"/>.</summary>
public sealed class KivoSandboxRaceData : SandboxRaceData
{
    /// <summary>
    /// The base constructor doesn't receive the segment. It is assigned after that constructor has
    /// finished, so code running inside the base constructor can't see it yet.
    /// </summary>
    public KivoSandboxRaceData(
        IRaceEvent? raceEvent,
        IRace race,
        RaceModeModifier raceModifier,
        SandboxPlayer player,
        SandboxSequence sequence,
        ISandboxSessionsContainer sessionContainer,
        SandboxSession session,
        int sessionStep,
        RaceModeDataParameters parameters,
        SegmentType segmentType,
        params PlayerVehicleData[] playerVehicles
    )
        : base(raceEvent, race, raceModifier, player, sequence, sessionContainer, session, sessionStep, parameters, playerVehicles) =>
        SegmentType = segmentType;
}
