using Zorvik.Kivo.Race;
using Zorvik.Missions;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Missions;

/// <summary>Data of missions that require a number of races of a randomly chosen kind.</summary>
public abstract class DrawnRacesData : IMissionData
{
    [DtdSerializeField]
    internal int _finishedRaces;

    [DtdSerializeField]
    internal int _racesToFinish;

    public int FinishedRaces
    {
        get => _finishedRaces;
        set => Set(ref _finishedRaces, value);
    }

    /// <summary>Number of races to finish; 0 until it is chosen.</summary>
    public int RacesToFinish
    {
        get => _racesToFinish;
        set => Set(ref _racesToFinish, value);
    }

    public override void Reset()
    {
        base.Reset();
        _finishedRaces = 0;
        _racesToFinish = 0;
    }
}

public sealed class CompleteRandomRaceData : DrawnRacesData
{
    private const int None = -1;

    [DtdSerializeField]
    internal int _trackUID = None;

    /// <summary>Id of the track; -1 until it is chosen.</summary>
    public int TrackUID
    {
        get => _trackUID;
        set => Set(ref _trackUID, value);
    }

    public override void Reset()
    {
        base.Reset();
        _trackUID = None;
    }
}

public sealed class CompleteRandomSegmentData : DrawnRacesData
{
    [DtdSerializeField]
    internal SegmentType _segmentType = SegmentType.NoSegment;

    /// <summary>The type of the races; `NoSegment` until it is chosen.</summary>
    public SegmentType SegmentType
    {
        get => _segmentType;
        set => Set(ref _segmentType, value);
    }

    public override void Reset()
    {
        base.Reset();
        _segmentType = SegmentType.NoSegment;
    }
}

/// <summary>
/// Which changes the player has made to the car's look. Each assignment raises <see cref="IMissionData.DataChangedEvent"/>, even if the value stays
/// the same.
/// </summary>
public sealed class CustomizationPerformedData : IMissionData
{
    [DtdSerializeField]
    internal bool _hasChangedLivery;

    [DtdSerializeField]
    internal bool _hasChangedLiveryColors;

    [DtdSerializeField]
    internal bool _hasChangedSticker;

    public bool HasChangedLivery
    {
        get => _hasChangedLivery;
        set => SetField(ref _hasChangedLivery, value);
    }

    public bool HasChangedLiveryColors
    {
        get => _hasChangedLiveryColors;
        set => SetField(ref _hasChangedLiveryColors, value);
    }

    public bool HasChangedSticker
    {
        get => _hasChangedSticker;
        set => SetField(ref _hasChangedSticker, value);
    }

    public override void Reset()
    {
        base.Reset();
        _hasChangedLivery = false;
        _hasChangedLiveryColors = false;
        _hasChangedSticker = false;
    }

    private void SetField(ref bool field, bool value)
    {
        field = value;
        SetDirty();
    }
}

/// <summary>The placed stickers that count for the mission, at most one from each set.</summary>
public sealed class StickersPlacedData : IMissionData
{
    [DtdSerializeField]
    internal List<int>? _placedStickers = [];

    public int GetPlacedStickersCount() => _placedStickers?.Count ?? 0;

    public bool HasAlreadyPlacedSticker(int sticker) => _placedStickers?.Contains(sticker) == true;

    public bool HasAlreadyPlacedSticker(IEnumerable<int> set) => set.Any(HasAlreadyPlacedSticker);

    public bool TryAddPlacedSticker(int sticker)
    {
        if (!Add(sticker))
            return false;
        SetDirty();
        return true;
    }

    /// <summary>Clears the stickers without raising <see cref="IMissionData.DataChangedEvent"/>.</summary>
    public void ClearStickers() => _placedStickers?.Clear();

    public override void Reset()
    {
        base.Reset();
        ClearStickers();
    }

    public void ForceFinish(IEnumerable<List<int>> sets)
    {
        foreach (List<int> set in sets)
            if (set.Count > 0)
                Add(set[0]);
        SetDirty();
    }

    private bool Add(int sticker)
    {
        if (HasAlreadyPlacedSticker(sticker))
            return false;
        (_placedStickers ??= []).Add(sticker);
        return true;
    }
}
