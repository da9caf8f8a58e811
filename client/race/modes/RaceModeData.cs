using Zorvik.Catalogs;
using Zorvik.Graphics;
using Zorvik.Kivo.Race;

namespace RaceData;

/// <summary>Tells a race mode which race to run, and how.</summary>
public class RaceModeData(
    IRace? race, SegmentType segmentType = SegmentType.RaceStart, GameDifficulty raceDifficulty = GameDifficulty.Medium) : IGameModeData
{
    public IRace? Race { get; } = race;
    public SegmentType SegmentType { get; } = segmentType;
    public GameDifficulty RaceDifficulty { get; } = raceDifficulty;

    public virtual MultiPlayerMode GetMultiPlayerMode() => MultiPlayerMode.SinglePlayer;

    /// <summary>The race belongs to its catalog.</summary>
    public virtual void Delete()
    {
    }
}
