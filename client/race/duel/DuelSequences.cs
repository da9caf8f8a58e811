using Zorvik.Kivo.Tutorial;

namespace Zorvik.Kivo.Race.DuelInternals;

// The steps of a duel. They are those of every race, and know this mode.

public sealed class DuelCinematicIntroSequence : GenericCinematicIntroSequence<DuelRaceMode, RaceModeSettings>
{
    /// <summary>Newcomers see the button alone.</summary>
    public override void ShowSkipButton()
    {
        if (TutorialManager.IsPlayerInTutorialLeague()) SkipButton?.ShowButtonOnly();
        else SkipButton?.Show();
    }
}

/// <summary>Waits between the film and the race. The film may be over before both players' games have agreed on the start.</summary>
public sealed class DuelFirstTimeSequence : GenericFirstTimeSequence<DuelRaceMode, RaceModeSettings>
{
    public override void StartSequence()
    {
        SelfPopSequence();
        RaceMode!.StartRoutine(RaceMode.AwaitStart());
    }
}

public sealed class DuelIntroSequence : KivoIntroSequence<DuelRaceMode, RaceModeSettings>
{
    /// <summary>The lights go out for whoever looks into a menu, too.</summary>
    public override bool CanUpdateOnPause() => !RaceMode!.SuspendInputsOnPause;
}

public sealed class DuelRunSequence : ILapRunSequence<DuelRaceMode, RaceModeSettings>
{
    /// <summary>Whoever has lost a wheel is out, though he may slide over the line.</summary>
    public override void LapEvent(RacerProgression.LapData data)
    {
        if (RaceMode!.IsRaceStarted) base.LapEvent(data);
    }
}

public sealed class DuelFinishSequence : GenericFinishSequence<DuelRaceMode, RaceModeSettings>
{
    public override void StartSequence()
    {
        if (FinishState == FinishState.PlayerGaveUp) RaceMode!.SyncMultiplayerWrapper?.PlayerGiveUpRace();
        base.StartSequence();
    }
}

public sealed class DuelReplaySequence : GenericReplaySequence<DuelRaceMode, RaceModeSettings>;

public sealed class DuelResetSequence : GenericResetSequence<DuelRaceMode, RaceModeSettings>;
