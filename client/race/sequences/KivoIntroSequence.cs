using Zorvik.Kivo.Catalogs.GameSettings;

namespace Zorvik.Kivo.Race;

/// <summary>Nobody knows how long the last second before the lights go out will be.</summary>
public class KivoIntroSequence<TMode, TSettings> : GenericIntroSequence<TMode, TSettings>
    where TMode : IRaceMode where TSettings : IRaceModeSettings
{
    private float _gridStartMultiplier = 1f;

    /// <summary>The start line.</summary>
    public Vector3 StartPosition { get; private set; }

    private bool IsRaceStart => RaceMode!.RaceModeData?.SegmentType == SegmentType.RaceStart;

    public override void Initialize(RaceModeGameStatus gameStatus)
    {
        base.Initialize(gameStatus);
        if (RaceModeSettings?.Chrono?.CheckpointSequence is [{ } start, ..]) StartPosition = start.Transform.Position;
        if (!IsRaceStart || DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description is not { } settings) return;
        // Both players of a duel get the same second.
        if (RaceMode is DuelRaceMode { SyncMultiplayerWrapper.RandomSeed: not -1 and var seed }) SharedRandom.Seed(seed);
        _gridStartMultiplier = SharedRandom.Range(settings.GridStartMinSlowRatio, settings.GridStartMaxSlowRatio);
    }

    public override void UpdateCountdown()
    {
        if (IsRaceStart && CurrentCountDownValue <= 1f) CurrentCountDownValue -= Clock.UnscaledFrameTime * _gridStartMultiplier;
        else StandardUpdateCountdown();
    }

    protected virtual void StandardUpdateCountdown() => base.UpdateCountdown();
}
