using Zorvik.Catalogs;
using Zorvik.Graphics;
using Zorvik.Kivo.Race;

namespace RaceData;

/// <summary>Tells a race mode which race to run, and how.</summary>
public class RaceModeData(
    IRace? race, SegmentType segmentType = SegmentType.RaceStart, GameDifficulty raceDifficulty = GameDifficulty.Medium) : IGameModeData
{
    private IRace? _race = race;

    public IRace? Race => _race;
    public SegmentType SegmentType { get; } = segmentType;
    public GameDifficulty RaceDifficulty { get; } = raceDifficulty;

    public virtual MultiPlayerMode GetMultiPlayerMode() => MultiPlayerMode.SinglePlayer;

    public virtual void Delete() => _race = null;
}
