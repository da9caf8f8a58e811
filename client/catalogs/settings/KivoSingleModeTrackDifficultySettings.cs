using Zorvik.Catalogs;
using Zorvik.Kivo.Race;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.GameSettings;

/// <summary>The strength of the rivals in single races on one track. Each list has one entry per difficulty.</summary>
public sealed class KivoSingleModeTrackDifficultySettings : StoredRecord
{
    public static readonly int LAST_VERSION = 1;

    private const int DefaultTrack = -1;

    /// <summary>Converts performance indices from version 0 to the current unit.</summary>
    private const float OldUnitFactor = 8f;

    [DtdSerializeField]
    internal int _trackId = DefaultTrack;

    [DtdSerializeField]
    internal KivoSingleModeStartPositionSettings? _overrideStartPosition;

    [DtdSerializeField]
    internal List<Vector2> _aiProfileRanges = [Vector2.One, Vector2.One, Vector2.One];

    // The lowest and highest performance index, relative to the player's.
    [DtdSerializeField]
    internal List<Vector2> _raceStartPiOffsets = [default, default, default];

    [DtdSerializeField]
    internal List<Vector2> _overtakingPiOffsets = [default, default, default];

    [DtdSerializeField]
    internal List<Vector2> _qualifyingPiRange = [default, default, default];

    [DtdSerializeField]
    internal int _version = LAST_VERSION;

    public KivoSingleModeTrackDifficultySettings() { }

    public KivoSingleModeTrackDifficultySettings(KivoTrack track) => _trackId = track.UniqueID;

    public int TrackId => _trackId;

    /// <summary>Returns whether these settings apply to all tracks that have no settings of their own.</summary>
    public bool IsDefaultSettings() => _trackId < 1;

    public Vector2 GetAiProfileRange(GameDifficulty difficulty) => _aiProfileRanges[(int)difficulty];

    public Vector2 GetRaceStartPiOffset(GameDifficulty difficulty) => _raceStartPiOffsets[(int)difficulty];

    public Vector2 GetOvertakingPiOffset(GameDifficulty difficulty) => _overtakingPiOffsets[(int)difficulty];

    public Vector2 GetQualifyingPiRange(GameDifficulty difficulty) => _qualifyingPiRange[(int)difficulty];

    /// <summary>
    /// Returns a range of lap times in seconds. In qualifying, the player's best lap is compared with this range to choose the rival. Every real lap
    /// is slower than the range, so the last rival in the list of racers is chosen.
    /// </summary>
    public Vector2 GetQualifyingLapTimeRange(GameDifficulty difficulty) => new(0f, 10f);

    public KivoSingleModeStartPositionData? GetOverrideStartPositionData(int lapsCount, SegmentType segment) =>
        _overrideStartPosition?.GetStartPositionData(lapsCount, segment);

    /// <summary>Converts old data to the current version.</summary>
    public void UpgradeVersion()
    {
        if (_version > 0)
            return;
        foreach (List<Vector2> ranges in new[] { _raceStartPiOffsets, _overtakingPiOffsets, _qualifyingPiRange })
        {
            for (int i = 0; i < ranges.Count; i++)
                ranges[i] *= OldUnitFactor;
        }
        _version = LAST_VERSION;
    }
}
