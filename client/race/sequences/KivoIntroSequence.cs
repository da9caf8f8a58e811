using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Network;

namespace Zorvik.Kivo.Race;

/// <summary>Nobody knows how long the last second before the lights go out will be.</summary>
public class KivoIntroSequence<TMode, TSettings> : GenericIntroSequence<TMode, TSettings>
    where TMode : IRaceMode where TSettings : IRaceModeSettings
{
    private float _gridStartMultiplier = 1f;

    /// <summary>A lesson slows the game down, and its lights with it.</summary>
    private bool _tutorialRace;

    /// <summary>The start line.</summary>
    public Vector3 StartPosition { get; private set; }

    private float FrameTime => _tutorialRace ? Clock.FrameTime : Clock.UnscaledFrameTime;
    private bool IsRaceStart => RaceMode!.RaceModeData?.SegmentType == SegmentType.RaceStart;

    public override void Initialize(RaceModeGameStatus gameStatus)
    {
        base.Initialize(gameStatus);
        if (RaceModeSettings?.Chrono?.CheckpointSequence is [{ } start, ..]) StartPosition = start.Transform.Position;
        _tutorialRace = RaceMode is DuelRaceMode && GSRTManager.TryGetInstance?.RTSessionInfo is { OnBoardingRaceIndex: >= 0 };
        if (!IsRaceStart || DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description is not { } settings) return;
        // Both players of a duel get the same second.
        if (RaceMode is DuelRaceMode { SyncMultiplayerWrapper.RandomSeed: not -1 and var seed }) SharedRandom.Seed(seed);
        _gridStartMultiplier = SharedRandom.Range(settings.GridStartMinSlowRatio, settings.GridStartMaxSlowRatio);
    }

    public override void UpdateCountdown()
    {
        if (IsRaceStart && CurrentCountDownValue <= 1f) CurrentCountDownValue -= FrameTime * _gridStartMultiplier;
        else StandardUpdateCountdown();
    }

    protected virtual void StandardUpdateCountdown()
    {
        if (_tutorialRace) CurrentCountDownValue -= FrameTime;
        else base.UpdateCountdown();
    }
}
