namespace Zorvik.Race.Sandbox.SandboxInternals;

// The steps of a sandbox race are those of every race.

/// <summary>Nobody watches, so there is no film.</summary>
public sealed class SandboxCinematicIntroSequence : GenericCinematicIntroSequence<SandboxRaceMode, IRaceModeSettings>
{
    public override void StartSequence()
    {
        base.StartSequence();
        Skip();
    }
}

public sealed class SandboxFirstTimeSequence : GenericFirstTimeSequence<SandboxRaceMode, IRaceModeSettings>;

public sealed class SandboxIntroSequence : GenericIntroSequence<SandboxRaceMode, IRaceModeSettings>;

public sealed class SandboxRunSequence : ILapRunSequence<SandboxRaceMode, IRaceModeSettings>;

public sealed class SandboxFinishSequence : GenericFinishSequence<SandboxRaceMode, IRaceModeSettings>;

public sealed class SandboxReplaySequence : GenericReplaySequence<SandboxRaceMode, IRaceModeSettings>;

public sealed class SandboxResetSequence : GenericResetSequence<SandboxRaceMode, IRaceModeSettings>;
