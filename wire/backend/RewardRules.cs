using Zorvik.Kivo.Event;

namespace Zorvik.Network;

/// <summary>Rewards that are given together.</summary>
public sealed record RewardPack
{
    public int KivoTickets { get; init; }
    public int ResourcePoints { get; init; }
    public int Experience { get; init; }

    /// <summary>Number of random parts from those of the player's league.</summary>
    public int Parts { get; init; }

    /// <summary>Number of additional parts of each rarity. The most common comes first.</summary>
    public List<int> PartsByRarity { get; init; } = [];

    /// <summary>Item IDs by inventory category, for example cars or helmets.</summary>
    public Dictionary<string, List<string>> Items { get; init; } = [];
}

/// <summary>Rewards and prices.</summary>
public sealed record RewardRules
{
    public int NewsletterKivoTickets { get; init; }

    // Rewards for adverts, and the time and duels until the next one.
    public int MainMenuAdKivoTickets { get; init; }
    public long MainMenuAdTicksCooldown { get; init; }
    public int MainMenuAdDuelsCooldown { get; init; }
    public long BoostDuelRewardsAdTicksCooldown { get; init; }
    public int BoostDuelRewardsAdDuelsCooldown { get; init; }

    /// <summary>
    /// ID of the holiday pass in the shop. All players can claim each day's opening reward, but only owners of the pass can claim the day's gift.
    /// </summary>
    public string HolidayPass { get; init; } = "";

    /// <summary>One entry for each day.</summary>
    public List<HolidayRules> Holidays { get; init; } = [];

    // The days on which the holidays begin in December and end in January.
    public int HolidaysDecemberDay { get; init; } = 1;
    public int HolidaysJanuaryDay { get; init; } = 1;

    /// <summary>Returns the holidays that begin this December. In January, returns the holidays that began in the previous December.</summary>
    public HolidayDates FindHolidays(DateTime moment) => HolidayDates.FromDate(moment, HolidaysDecemberDay, HolidaysJanuaryDay);

    public int MissionSkipCreditsCost { get; init; }

    /// <summary>Missions in the order in which they come.</summary>
    public List<ESportMissionRules> ESportMissions { get; init; } = [];

    /// <summary>Missions by ID.</summary>
    public Dictionary<int, MissionRules> Missions { get; init; } = [];

    /// <summary>Rewards for reaching a number of cups, even if the player has lost some since. Players' data refers to them by index.</summary>
    public List<LeagueRewardRules> LeagueProgression { get; init; } = [];

    /// <summary>Rewards for a season in each tier of the best league.</summary>
    public List<RewardPack> EliteSeasons { get; init; } = [];

    /// <summary>Items that can be bought with the game's own currencies, by ID.</summary>
    public Dictionary<string, GoodsRules> Goods { get; init; } = [];

    /// <summary>The free daily item of the shop.</summary>
    public string FreePack { get; init; } = "";

    /// <summary>How tickets pay for missing amounts of other currencies.</summary>
    public List<TicketConversion> Conversions { get; init; } = [];

    /// <summary>Helmets that are sold or given away.</summary>
    public HashSet<int> OfficialHelmets { get; init; } = [];
}

public sealed record HolidayRules(RewardPack Opening, RewardPack Gift);

public sealed record ESportMissionRules(string UID, bool IsSkippable, RewardPack Reward);

/// <param name="IsOneTime">Other missions can be repeated.</param>
/// <param name="Duels">Number of the mission's duels; 0 for other kinds of missions.</param>
public sealed record MissionRules(bool IsOneTime, RewardPack Reward, int Duels = 0)
{
    /// <summary>Different rewards for some leagues, by their number.</summary>
    public List<RewardPack> ByLeague { get; init; } = [];

    public RewardPack FindReward(int league) => ByLeague.ElementAtOrDefault(league) ?? Reward;
}

/// <param name="PointsIfOwned">Research points for players who own the reward's items already.</param>
public sealed record LeagueRewardRules(int CupsPoints, RewardPack Reward, int PointsIfOwned = 0);
