namespace Zorvik.Network;

/// <summary>What players can find and improve, and what it takes. Lists by rarity begin with regular parts.</summary>
public sealed record ResearchRules
{
    public const int DeckCount = 3, DeckSlots = 10, ResearchSlots = 4;

    /// <summary>The last places for blueprints are for players who pay.</summary>
    public const int VIPResearchSlots = 1;

    /// <summary>Blueprints that become parts at the same time.</summary>
    public const int ResearchesAtOnce = 1, VIPResearchesAtOnce = 2;

    /// <summary>Newcomers fit so many parts.</summary>
    public const int FirstDeckSlots = 3;

    /// <summary>Parts by number.</summary>
    public Dictionary<int, ResearchPart> Parts { get; init; } = [];

    /// <summary>Open places of a deck, by league.</summary>
    public List<int> DeckSlotsPerLeague { get; init; } = [];

    /// <summary>Copies that the step from a level costs, by rarity; -1 where there is no such step.</summary>
    public List<List<int>> UpgradePartsCounts { get; init; } = [];

    /// <summary>The same in research points.</summary>
    public List<List<int>> UpgradeResourcePointsCosts { get; init; } = [];
    public List<int> UpgradeXpReward { get; init; } = [];

    /// <summary>For each copy that is given away, by rarity. Rarer ones can't be.</summary>
    public List<float> RecycleCreditsCost { get; init; } = [];
    public List<float> RecycleResourcePointsReward { get; init; } = [];

    /// <summary>The parts that players of a league can find. Beginners find the first ones of a rarity that isn't for them yet.</summary>
    public int[] FindParts(int league, int rarity)
    {
        IEnumerable<KeyValuePair<int, ResearchPart>> parts = Parts.Where(part => part.Value.Rarity == rarity);
        int first = parts.Select(static part => part.Value.League).DefaultIfEmpty().Max();
        return [.. parts.Where(part => part.Value.League >= Math.Min(league, first)).Select(static part => part.Key)];
    }

    /// <summary>The rarity of one blueprint after the other, by league.</summary>
    public List<List<int>> DropSequences { get; init; } = [];

    public List<int> ResearchTimeInMinutes { get; init; } = [];
    public float FastTrackPricePerMinute { get; init; }

    /// <summary>Parts that a blueprint becomes.</summary>
    public int PartsPerBlueprint { get; init; } = 1;

    /// <summary>Tickets for the first part of the day, the second and so on, by rarity.</summary>
    public List<List<int>> DailyPartCreditsCosts { get; init; } = [];

    /// <summary>How likely each rarity is, for each of the parts that the shop has on a day.</summary>
    public List<List<float>> DailyPartChances { get; init; } = [];

    /// <summary>Parts that a paying player is given each day.</summary>
    public int VIPDailyParts { get; init; }
}

/// <param name="League">From this league up it can be found.</param>
/// <param name="Cost">Points of the player's level that it takes in a deck.</param>
public sealed record ResearchPart(int Category, int Rarity, int League, int Cost);
