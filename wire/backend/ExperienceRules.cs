namespace Zorvik.Network;

/// <summary>The experience for races, and the levels that it leads to.</summary>
public sealed record ExperienceRules
{
    public int SingleParticipationXP { get; init; }
    public int GPQualifParticipationXP { get; init; }
    public int GPRaceParticipationXP { get; init; }

    /// <summary>All levels, beginning with level 0.</summary>
    public List<PlayerLevel> Levels { get; init; } = [];

    public int FindLevel(long experience) => Math.Max(0, Levels.FindLastIndex(level => level.ExperiencePoints <= experience));
}

/// <param name="ExperiencePoints">Total experience at which the level begins.</param>
/// <param name="RndPoints">Points that a deck may cost.</param>
/// <param name="Reward">Given for reaching the level, and contains no experience. Null for the first level.</param>
public readonly record struct PlayerLevel(int ExperiencePoints, int RndPoints, int DeckCount, RewardPack? Reward = null);
