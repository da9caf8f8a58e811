using Zorvik.Catalogs;
using Zorvik.Kivo.Race;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.GameSettings;

/// <summary>How hard single races are: the player's place on the grid, and the rivals track by track.</summary>
public sealed class KivoSingleModeDifficultyDescription : StoredRecord
{
    private const int None = -1;

    [DtdSerializeField] internal KivoSingleModeStartPositionSettings? _defaultStartPositionSettings = new();

    /// <summary>Rivals are the same on every track.</summary>
    [DtdSerializeField] internal bool _forceDefaultDifficultySettings = true;
    [DtdSerializeField] internal KivoSingleModeTrackDifficultySettings? _defaultTrackDifficultySettings = new();
    [DtdSerializeField] internal List<KivoSingleModeTrackDifficultySettings> _trackDifficultySettings = [];

    /// <param name="noDefault">Asks for the track's own settings even where all tracks are to be the same.</param>
    public KivoSingleModeTrackDifficultySettings? GetTrackDifficultySettings(int trackId, bool noDefault) =>
        !noDefault && _forceDefaultDifficultySettings && _defaultTrackDifficultySettings is not null ? _defaultTrackDifficultySettings
            : _trackDifficultySettings.FindLast(settings => settings.TrackId == trackId) ?? _defaultTrackDifficultySettings;

    /// <summary>The player's place on the grid, counted from 0; -1 when nothing is said about it.</summary>
    public int GetStartPosition(int trackId, int lapsCount, SegmentType segment)
    {
        KivoSingleModeStartPositionData? found =
            GetTrackDifficultySettings(trackId, noDefault: true)?.GetOverrideStartPositionData(lapsCount, segment)
            ?? _defaultStartPositionSettings?.GetStartPositionData(lapsCount, segment);
        return found is null ? None : found.RaceStartPosition - 1;
    }

    public void UpgradeVersion() => _trackDifficultySettings.ForEach(static settings => settings.UpgradeVersion());
}
