/*
 * Binds the generic race sequences to SandboxRaceMode, so that each phase of a sandbox race has a
 * concrete type. Only the cinematic intro changes what its base class does; the others inherit
 * their behaviour as it is.
 */
namespace Zorvik.Race.Sandbox.SandboxInternals;

// The generic sequences for the sandbox race mode.

/// <summary>Skips the cinematic, because no player is watching.</summary>
public sealed class SandboxCinematicIntroSequence : GenericCinematicIntroSequence<SandboxRaceMode, IRaceModeSettings>
{
    public override void StartSequence()
    {
        // The base class starts the sequence first, so that Skip acts on one that is already
        // running.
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
