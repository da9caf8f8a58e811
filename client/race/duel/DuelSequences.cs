using Zorvik.Kivo.Tutorial;

namespace Zorvik.Kivo.Race.DuelInternals;

// The generic sequences, bound to this mode.

public sealed class DuelCinematicIntroSequence : GenericCinematicIntroSequence<DuelRaceMode, RaceModeSettings>
{
    /// <summary>Shows the skip button. Tutorial players see it without the elements around it.</summary>
    public override void ShowSkipButton()
    {
        if (TutorialManager.IsPlayerInTutorialLeague())
            SkipButton?.ShowButtonOnly();
        else
            SkipButton?.Show();
    }
}

/// <summary>Follows the intro cinematic and ends immediately. The mode then waits for the start time.</summary>
public sealed class DuelFirstTimeSequence : GenericFirstTimeSequence<DuelRaceMode, RaceModeSettings>
{
    public override void StartSequence()
    {
        SelfPopSequence();
        RaceMode!.StartRoutine(RaceMode.WaitForStart());
    }
}

public sealed class DuelIntroSequence : KivoIntroSequence<DuelRaceMode, RaceModeSettings>
{
    /// <summary>Returns whether the countdown continues while a menu is open. It stops only in tutorial duels.</summary>
    public override bool CanUpdateOnPause() => !RaceMode!.SuspendInputsOnPause;
}

public sealed class DuelRunSequence : ILapRunSequence<DuelRaceMode, RaceModeSettings>
{
    /// <summary>Counts laps only during the race. Losing a wheel ends the race, but the car may still slide across the line.</summary>
    public override void LapEvent(RacerProgression.LapData data)
    {
        if (RaceMode!.IsRaceStarted)
            base.LapEvent(data);
    }
}

public sealed class DuelFinishSequence : GenericFinishSequence<DuelRaceMode, RaceModeSettings>
{
    public override void StartSequence()
    {
        if (FinishState == FinishState.PlayerGaveUp)
            RaceMode!.SyncMultiplayerWrapper?.PlayerGiveUpRace();
        base.StartSequence();
    }
}

public sealed class DuelReplaySequence : GenericReplaySequence<DuelRaceMode, RaceModeSettings>;

public sealed class DuelResetSequence : GenericResetSequence<DuelRaceMode, RaceModeSettings>;
