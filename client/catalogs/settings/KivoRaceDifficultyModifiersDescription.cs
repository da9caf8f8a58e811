using Zorvik.Catalogs;
using Zorvik.Kivo.Race;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.GameSettings;

public sealed class KivoAiModifier : StoredRecord
{
    [DtdSerializeField]
    internal float _piCoefficient;

    /// <summary>The offset to the rivals' performance index, as a fraction of the index.</summary>
    public float PiCoefficient => _piCoefficient;
}

/// <summary>Makes rivals stronger or weaker in certain race segments and on certain tracks.</summary>
public sealed class KivoRaceDifficultyModifiersDescription : StoredRecord
{
    [DtdSerializeField]
    internal Dictionary<SegmentType, KivoAiModifier>? _segmentsAiModifiers = [];

    [DtdSerializeField]
    internal Dictionary<int, KivoAiModifier>? _tracksAiModifiers = [];

    public bool TryGetSegmentPiOffset(int pi, SegmentType segment, out float piOffset) =>
        TryGet(_segmentsAiModifiers, segment, pi, out piOffset);

    public bool TryGetTrackPiOffset(int pi, int trackId, out float piOffset) => TryGet(_tracksAiModifiers, trackId, pi, out piOffset);

    /// <summary>Returns how much a track changes the rivals' performance index, as a fraction of the index; 0 for no change.</summary>
    public float GetTrackPiCoefficient(int trackId) => _tracksAiModifiers?.GetValueOrDefault(trackId)?.PiCoefficient ?? 0f;

    public float GetPiOffset(int pi, SegmentType segment, int trackId)
    {
        TryGetSegmentPiOffset(pi, segment, out float ofSegment);
        TryGetTrackPiOffset(pi, trackId, out float ofTrack);
        return ofSegment + ofTrack;
    }

    private static bool TryGet<T>(Dictionary<T, KivoAiModifier>? modifiers, T key, int pi, out float piOffset)
        where T : notnull
    {
        KivoAiModifier? modifier = modifiers?.GetValueOrDefault(key);
        piOffset = (modifier?.PiCoefficient ?? 0f) * pi;
        return modifier is not null;
    }
}
