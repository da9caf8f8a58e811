using Zorvik.Catalogs;
using Zorvik.Kivo.Race;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.GameSettings;

/// <summary>The difficulty of single races: the player's position on the grid, and the strength of the rivals.</summary>
public sealed class KivoSingleModeDifficultyDescription : StoredRecord
{
    private const int None = -1;

    [DtdSerializeField]
    internal KivoSingleModeStartPositionSettings? _defaultStartPositionSettings = new();

    /// <summary>Whether all tracks use the default settings for the rivals.</summary>
    [DtdSerializeField]
    internal bool _forceDefaultDifficultySettings = true;

    [DtdSerializeField]
    internal KivoSingleModeTrackDifficultySettings? _defaultTrackDifficultySettings = new();

    [DtdSerializeField]
    internal List<KivoSingleModeTrackDifficultySettings> _trackDifficultySettings = [];

    /// <param name="noDefault">Whether to prefer the track's own settings even if `_forceDefaultDifficultySettings` is set.</param>
    public KivoSingleModeTrackDifficultySettings? GetTrackDifficultySettings(int trackId, bool noDefault)
    {
        if (!noDefault && _forceDefaultDifficultySettings && _defaultTrackDifficultySettings is not null)
            return _defaultTrackDifficultySettings;
        return _trackDifficultySettings.FindLast(settings => settings.TrackId == trackId) ?? _defaultTrackDifficultySettings;
    }

    /// <summary>Returns the player's position on the grid, from 0; -1 if it isn't defined.</summary>
    public int GetStartPosition(int trackId, int lapsCount, SegmentType segment)
    {
        KivoSingleModeStartPositionData? found = GetTrackDifficultySettings(trackId, noDefault: true)
            ?.GetOverrideStartPositionData(lapsCount, segment)
            ?? _defaultStartPositionSettings?.GetStartPositionData(lapsCount, segment);
        return found is null ? None : found.RaceStartPosition - 1;
    }

    public void UpgradeVersion() => _trackDifficultySettings.ForEach(static settings => settings.UpgradeVersion());
}
