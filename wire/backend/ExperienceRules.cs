namespace Zorvik.Network;

/// <summary>What a race adds to a player's experience, and the levels that it leads through.</summary>
public sealed record ExperienceRules
{
    public int SingleParticipationXP { get; init; }
    public int GPQualifParticipationXP { get; init; }
    public int GPRaceParticipationXP { get; init; }

    /// <summary>Levels from 0.</summary>
    public List<PlayerLevel> Levels { get; init; } = [];

    public int FindLevel(long experience) => Math.Max(0, Levels.FindLastIndex(level => level.ExperiencePoints <= experience));
}

/// <param name="ExperiencePoints">All that it takes to get there.</param>
/// <param name="RndPoints">Points that a deck may cost.</param>
/// <param name="Reward">For whoever gets there, without experience in it. None for the first level.</param>
public readonly record struct PlayerLevel(int ExperiencePoints, int RndPoints, int DeckCount, RewardPack? Reward = null);
