using static RacerProgression;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows the player's three sector times beside the rival's times or the player's own best times.</summary>
public class UIKivoSectorPanel : Component
{
    private const int _nbCheckpoints = 3;

    /// <summary>Seconds for which the times of a completed lap remain visible.</summary>
    private const float ReadingTime = 2f;

    [Authored]
    internal bool _displayPlayerBestSectors;

    [Authored]
    internal List<UIKivoSectorPanelItem> _sectors = [];

    [Authored]
    internal Label? _playerTagText;

    [Authored]
    internal Label? _rivalTagText;

    [Authored]
    internal Image? _playerTeamImage;

    [Authored]
    internal Image? _rivalTeamImage;

    private int _lapCount = 1;

    // Sectors whose timers are running, or null after the last one.
    private UIKivoSectorPanelItem? _playerSectorToUpdate;
    private UIKivoSectorPanelItem? _rivalSectorToUpdate;

    private float _timeUntilReset;

    public IKivoRaceMode? RaceMode { get; private set; }
    public virtual bool DisplayPlayerBestSectors => _displayPlayerBestSectors || RaceMode?.RivalRacer is null;

    /// <summary>The race time in seconds, or 0 before the race has started.</summary>
    private float RaceTime => MathF.Max(0f, RaceMode?.MainRacer?.Progression?.EffectiveTotalTimeInSeconds ?? 0f);

    public void InitializePanel(IKivoRaceMode raceMode)
    {
        RaceMode = raceMode;
        _lapCount = raceMode.RaceModeSettings?.LapCount ?? 1;
        Reset();
    }

    public void Reset()
    {
        if (RaceMode is null)
            return;
        _timeUntilReset = 0f;
        foreach (UIKivoSectorPanelItem sector in _sectors)
            sector.Init();
        _playerSectorToUpdate = _rivalSectorToUpdate = _sectors[0];
    }

    public void SetPlayerTagAndColor(string tag, Color color) => SetTag(_playerTagText, _playerTeamImage, tag, color);

    public void SetRivalTagAndColor(string tag, Color color) => SetTag(_rivalTagText, _rivalTeamImage, tag, color);

    public void UpdateSectorPanel(bool refresh)
    {
        if (RaceMode is not { IsRaceStarted: true } || GameManager.TryGetInstance?.IsPaused() != false)
            return;
        if (_timeUntilReset > 0f && (_timeUntilReset -= Clock.FrameTime) <= 0f)
            for (int i = 1; i < _sectors.Count; i++)
                _sectors[i].Init();
        float time = RaceTime;
        if (time <= 0f)
            return;
        _playerSectorToUpdate?.UpdateSectorPanelItem(time, refresh);
        if (!ReferenceEquals(_rivalSectorToUpdate, _playerSectorToUpdate))
            _rivalSectorToUpdate?.UpdateSectorPanelItem(time, refresh);
    }

    /// <summary>Starts the timers of the first sector, which begins at the start line and not on the grid.</summary>
    public void HandleStartLineCrossed(Racer racer)
    {
        if (RaceMode is not { } mode)
            return;
        if (racer == mode.MainRacer)
            _sectors[0].StartPlayerChrono(RaceTime);
        if (racer == (DisplayPlayerBestSectors ? mode.MainRacer : mode.ActiveRival))
            _sectors[0].StartRivalChrono(RaceTime, DisplayPlayerBestSectors);
        // In qualifying, the race time starts when the player crosses the line. If the rival started earlier, their start time is negative.
        else if (
            racer == mode.MainRacer
            && mode is { RaceModeData.SegmentType: SegmentType.Qualifying, RivalRacer.Progression: { } rival }
            && !_sectors[0].IsRivalChronoLocked
        )
            _sectors[0].StartRivalChrono(-rival.EffectiveTotalTimeInSeconds);
    }

    public void HandleCheckpointPassed(LapData data)
    {
        if (RaceMode is not { } mode || data.MarkerIndex < 1)
            return;
        int index = (data.MarkerIndex - 1) % _nbCheckpoints;
        if (data.Racer == mode.MainRacer && mode.MainRacer.Progression?.GetSectorById(index) is { } sector)
        {
            if (_lapCount > 1 && index == _nbCheckpoints - 1 && mode.RaceType == RaceModeType.Single && !DisplayPlayerBestSectors)
                _timeUntilReset = ReadingTime;
            if (DisplayPlayerBestSectors)
                SetRivalSector(index, sector.BestTime, isLast: data.IsEnd, startChrono: false);
            SetPlayerSector(index, sector.SectorTime, isLast: data.IsEnd);
        }
        else if (!DisplayPlayerBestSectors && data.Racer == mode.ActiveRival && data.Racer.Progression?.GetSectorById(index) is { } other)
            SetRivalSector(index, other.SectorTime, isLast: data.IsEnd, startChrono: true);
    }

    /// <summary>Shows the times of the lap to which the race was rewound.</summary>
    public void HandleRewind()
    {
        if (RaceMode is not { MainRacer.Progression: { } player } mode)
            return;
        Reset();
        if (!DisplayPlayerBestSectors && mode.ActiveRival?.Progression is { } rival)
        {
            _rivalSectorToUpdate = Restore(
                rival,
                static (sector, start) => sector.StartRivalChrono(start),
                static (sector, time) => sector.SetRivalTime(time, false)
            );
        }
        _playerSectorToUpdate = Restore(
            player,
            static (sector, start) => sector.StartPlayerChrono(start),
            static (sector, time) => sector.SetPlayerTime(time, false)
        );
        if (!DisplayPlayerBestSectors)
            return;
        for (int i = 0; i < _nbCheckpoints; i++)
            if (player.GetSectorById(i) is { IsSet: true } best)
                _sectors[i].SetRivalTime(best.BestTime, useRivalToDisplayBestSectors: true);
    }

    /// <summary>Stops the rival's timer without a result.</summary>
    public void StopRivalChrono() => _rivalSectorToUpdate?.StopRivalChrono();

    /// <summary>Replaces a sector time with the time from the duel server.</summary>
    public void OverrideSectorTime(int sectorIndex, float sectorTime, bool isPlayer)
    {
        if ((uint)sectorIndex >= (uint)_sectors.Count)
            return;
        if (isPlayer)
            _sectors[sectorIndex].SetPlayerTime(sectorTime, useRivalToDisplayBestSectors: false);
        else
            _sectors[sectorIndex].SetRivalTime(sectorTime, useRivalToDisplayBestSectors: false);
    }

    private void SetPlayerSector(int sectorIndex, float sectorTime, bool isLast)
    {
        _sectors[sectorIndex].SetPlayerTime(sectorTime, DisplayPlayerBestSectors);
        _playerSectorToUpdate = FindNext(sectorIndex, isLast);
        _playerSectorToUpdate?.StartPlayerChrono(RaceTime);
    }

    /// <param name="startChrono">Whether to start the next sector's timer even if that sector already shows a time.</param>
    private void SetRivalSector(int sectorIndex, float sectorTime, bool isLast, bool startChrono)
    {
        _sectors[sectorIndex].SetRivalTime(sectorTime, DisplayPlayerBestSectors);
        _rivalSectorToUpdate = FindNext(sectorIndex, isLast);
        if (_rivalSectorToUpdate is { } next && (startChrono || !next.HasRivalChrono))
            next.StartRivalChrono(RaceTime, isBest: !startChrono);
    }

    /// <summary>
    /// Sets the times of the completed sectors, and starts the timer of the current one. Returns the current sector, or null after the finish.
    /// </summary>
    private UIKivoSectorPanelItem? Restore(
        RacerProgression racer,
        Action<UIKivoSectorPanelItem, float> start,
        Action<UIKivoSectorPanelItem, float> complete
    )
    {
        // The first timer starts at the start line.
        if (!racer.HasCrossedStartLine)
            return _sectors[0];
        int current = racer.FinishLineCrossTime > 0f ? _nbCheckpoints : racer.CurrentCheckpointIndex % _nbCheckpoints;
        float time = RaceTime - racer.ComputeLapTime(racer.TotalTimeInSeconds);
        for (int i = 0; i < current; i++)
        {
            float sectorTime = racer.GetSectorById(i)?.SectorTime ?? 0f;
            start(_sectors[i], time);
            complete(_sectors[i], sectorTime);
            time += sectorTime;
        }
        if (current == _nbCheckpoints)
            return null;
        start(_sectors[current], time);
        return _sectors[current];
    }

    private UIKivoSectorPanelItem? FindNext(int sectorIndex, bool isLast) => isLast ? null : _sectors[(sectorIndex + 1) % _nbCheckpoints];

    private static void SetTag(Label? label, Image? image, string tag, Color color)
    {
        if (label is not null)
            label.Text = tag;
        if (image is not null)
            image.Color = color;
    }
}
