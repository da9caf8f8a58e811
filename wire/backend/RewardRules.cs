using Zorvik.Kivo.Event;

namespace Zorvik.Network;

/// <summary>Things that are handed over together.</summary>
public sealed record RewardPack
{
    public int KivoTickets { get; init; }
    public int ResourcePoints { get; init; }
    public int Experience { get; init; }

    /// <summary>Any that the player's league knows.</summary>
    public int Parts { get; init; }

    /// <summary>How many of each rarity, beside the others. The commonest comes first.</summary>
    public List<int> PartsByRarity { get; init; } = [];

    /// <summary>Ids by category, as inventories keep them: cars, helmets, liveries, stickers.</summary>
    public Dictionary<string, List<string>> Items { get; init; } = [];
}

/// <summary>What players get for something, and what they pay.</summary>
public sealed record RewardRules
{
    public int NewsletterKivoTickets { get; init; }

    // Tickets for watching adverts.
    public int MainMenuAdKivoTickets { get; init; }
    public long MainMenuAdTicksCooldown { get; init; }
    public int MainMenuAdDuelsCooldown { get; init; }
    public long BoostDuelRewardsAdTicksCooldown { get; init; }
    public int BoostDuelRewardsAdDuelsCooldown { get; init; }

    /// <summary>Whoever owns it gets the gifts of the holidays as well.</summary>
    public string HolidayPass { get; init; } = "";

    /// <summary>Day by day.</summary>
    public List<HolidayRules> Holidays { get; init; } = [];

    // When they begin in December, and end in January.
    public int HolidaysDecemberDay { get; init; } = 1;
    public int HolidaysJanuaryDay { get; init; } = 1;

    /// <summary>The holidays that a moment belongs to, or the next.</summary>
    public HolidayDates FindHolidays(DateTime moment) => HolidayDates.FromDate(moment, HolidaysDecemberDay, HolidaysJanuaryDay);

    public int MissionSkipCreditsCost { get; init; }

    /// <summary>Missions in the order in which they come.</summary>
    public List<ESportMissionRules> ESportMissions { get; init; } = [];

    /// <summary>Missions by number.</summary>
    public Dictionary<int, MissionRules> Missions { get; init; } = [];

    /// <summary>Rewards for cups that the player has ever had, rising.</summary>
    public List<LeagueRewardRules> LeagueProgression { get; init; } = [];

    /// <summary>Rewards for a season in each tier of the best league.</summary>
    public List<RewardPack> EliteSeasons { get; init; } = [];

    /// <summary>What the game's own currencies buy, by id.</summary>
    public Dictionary<string, GoodsRules> Goods { get; init; } = [];

    /// <summary>What the shop has for nothing each day.</summary>
    public string FreePack { get; init; } = "";

    /// <summary>How tickets pay for what is missing of other currencies.</summary>
    public List<TicketConversion> Conversions { get; init; } = [];

    /// <summary>Helmets that are sold or given away.</summary>
    public HashSet<int> OfficialHelmets { get; init; } = [];
}

public sealed record HolidayRules(RewardPack Opening, RewardPack Gift);

public sealed record ESportMissionRules(string UID, bool IsSkippable, RewardPack Reward);

/// <param name="IsOneTime">Others come again.</param>
/// <param name="Duels">How many the player has to drive each time; 0 for missions that ask for something else.</param>
public sealed record MissionRules(bool IsOneTime, RewardPack Reward, int Duels = 0)
{
    /// <summary>Rewards for leagues that get something else, by their number.</summary>
    public List<RewardPack> ByLeague { get; init; } = [];

    public RewardPack FindReward(int league) => ByLeague.ElementAtOrDefault(league) ?? Reward;
}

/// <param name="PointsIfOwned">Research points for who has the reward's things already.</param>
public sealed record LeagueRewardRules(int CupsPoints, RewardPack Reward, int PointsIfOwned = 0);
