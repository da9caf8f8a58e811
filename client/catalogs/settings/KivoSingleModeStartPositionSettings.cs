using Zorvik.Catalogs;
using Zorvik.Kivo.Race;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.GameSettings;

/// <summary>The position on the grid for one length and kind of race. Positions start at 1.</summary>
public sealed class KivoSingleModeStartPositionData : StoredRecord
{
    [DtdSerializeField]
    internal int _lapsCount = 1;

    [DtdSerializeField]
    internal SegmentType _segmentType = SegmentType.RaceStart;

    [DtdSerializeField]
    internal int _raceStartPosition = 10;

    public KivoSingleModeStartPositionData() { }

    public KivoSingleModeStartPositionData(int lapsCount, SegmentType segmentType, int raceStartPosition) =>
        (_lapsCount, _segmentType, _raceStartPosition) = (lapsCount, segmentType, raceStartPosition);

    public int LapsCount => _lapsCount;
    public SegmentType SegmentType => _segmentType;
    public int RaceStartPosition => _raceStartPosition;
}

/// <summary>Settings for the player's starting position in single races.</summary>
public sealed class KivoSingleModeStartPositionSettings : StoredRecord
{
    private const int None = -1;

    [DtdSerializeField]
    internal List<KivoSingleModeStartPositionData>? _startPositionData = [];

    public bool IsEmpty() => _startPositionData is not { Count: > 0 };

    /// <summary>Returns the last matching entry.</summary>
    public KivoSingleModeStartPositionData? GetStartPositionData(int lapsCount, SegmentType segmentType) =>
        _startPositionData?.FindLast(entry => entry.LapsCount == lapsCount && entry.SegmentType == segmentType);

    public bool TryGetStartPositionData(int lapsCount, SegmentType segmentType, out int startPosition)
    {
        KivoSingleModeStartPositionData? found = GetStartPositionData(lapsCount, segmentType);
        startPosition = found?.RaceStartPosition ?? None;
        return found is not null;
    }

    /// <summary>Adds a position, unless there is already one for this length and kind of race.</summary>
    public void AddStartPositionData(int lapsCount, SegmentType segmentType, int startPosition)
    {
        if (GetStartPositionData(lapsCount, segmentType) is not null)
            return;
        _startPositionData ??= [];
        _startPositionData.Add(new KivoSingleModeStartPositionData(lapsCount, segmentType, startPosition));
    }
}
