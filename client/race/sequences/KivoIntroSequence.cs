using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Network;

namespace Zorvik.Kivo.Race;

/// <summary>Makes the last second of the countdown longer by a random amount, so that players can't predict the start.</summary>
public class KivoIntroSequence<TMode, TSettings> : GenericIntroSequence<TMode, TSettings>
    where TMode : IRaceMode
    where TSettings : IRaceModeSettings
{
    private float _gridStartMultiplier = 1f;

    /// <summary>Whether this is a lesson, in which the countdown follows the game's slow motion.</summary>
    private bool _tutorialRace;

    /// <summary>The position of the start line.</summary>
    public Vector3 StartPosition { get; private set; }

    private float FrameTime => _tutorialRace ? Clock.FrameTime : Clock.UnscaledFrameTime;
    private bool IsRaceStart => RaceMode!.RaceModeData?.SegmentType == SegmentType.RaceStart;

    public override void Initialize(RaceModeGameStatus gameStatus)
    {
        base.Initialize(gameStatus);
        if (RaceModeSettings?.Chrono?.CheckpointSequence is [{ } start, ..])
            StartPosition = start.Transform.Position;
        _tutorialRace = RaceMode is DuelRaceMode && GSRTManager.TryGetInstance?.RTSessionInfo is { OnBoardingRaceIndex: >= 0 };
        if (!IsRaceStart || DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description is not { } settings)
            return;
        // Both players of a duel need the same length.
        if (RaceMode is DuelRaceMode { SyncMultiplayerWrapper.RandomSeed: not -1 and var seed })
            SharedRandom.Seed(seed);
        _gridStartMultiplier = SharedRandom.Range(settings.GridStartMinSlowRatio, settings.GridStartMaxSlowRatio);
    }

    public override void UpdateCountdown()
    {
        if (IsRaceStart && CurrentCountDownValue <= 1f)
            CurrentCountDownValue -= FrameTime * _gridStartMultiplier;
        else
            StandardUpdateCountdown();
    }

    protected virtual void StandardUpdateCountdown()
    {
        if (_tutorialRace)
            CurrentCountDownValue -= FrameTime;
        else
            base.UpdateCountdown();
    }
}
