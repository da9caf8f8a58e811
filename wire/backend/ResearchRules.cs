namespace Zorvik.Network;

/// <summary>Rules for finding and upgrading parts. Lists by rarity begin with regular parts.</summary>
public sealed record ResearchRules
{
    public const int DeckCount = 3;
    public const int DeckSlots = 10;
    public const int ResearchSlots = 4;

    /// <summary>Number of blueprint slots that only paying players can use. These are the last slots.</summary>
    public const int VIPResearchSlots = 1;

    // Number of blueprints that can be researched at the same time.
    public const int ResearchesAtOnce = 1;
    public const int VIPResearchesAtOnce = 2;

    /// <summary>Number of deck slots for new players.</summary>
    public const int FirstDeckSlots = 3;

    /// <summary>Parts by ID.</summary>
    public Dictionary<int, ResearchPart> Parts { get; init; } = [];

    /// <summary>Unlocked slots of a deck, by league.</summary>
    public List<int> DeckSlotsPerLeague { get; init; } = [];

    /// <summary>Copies that an upgrade costs, by level and rarity; -1 if there is no such upgrade.</summary>
    public List<List<int>> UpgradePartsCounts { get; init; } = [];

    /// <summary>Research points that an upgrade costs, by level and rarity.</summary>
    public List<List<int>> UpgradeResourcePointsCosts { get; init; } = [];
    public List<int> UpgradeXpReward { get; init; } = [];

    /// <summary>Tickets that a player pays to recycle one copy of a part, by rarity. Negative if parts of this rarity can't be recycled.</summary>
    public List<float> RecycleCreditsCost { get; init; } = [];
    public List<float> RecycleResourcePointsReward { get; init; } = [];

    /// <summary>
    /// Returns the parts of a rarity that players of a league can find. If there are none yet, returns the parts of the lowest league with this
    /// rarity.
    /// </summary>
    public int[] FindParts(int league, int rarity)
    {
        IEnumerable<KeyValuePair<int, ResearchPart>> parts = Parts.Where(part => part.Value.Rarity == rarity);
        int first = parts.Select(static part => part.Value.League).DefaultIfEmpty().Max();
        return [.. parts.Where(part => part.Value.League >= Math.Min(league, first)).Select(static part => part.Key)];
    }

    /// <summary>The sequence of blueprint rarities, by league.</summary>
    public List<List<int>> DropSequences { get; init; } = [];

    public List<int> ResearchTimeInMinutes { get; init; } = [];
    public float FastTrackPricePerMinute { get; init; }

    /// <summary>Number of parts that a blueprint becomes.</summary>
    public int PartsPerBlueprint { get; init; } = 1;

    /// <summary>Tickets for the first, second and further copies of a daily part, by rarity.</summary>
    public List<List<int>> DailyPartCreditsCosts { get; init; } = [];

    /// <summary>The probability of each rarity, for each of the shop's daily parts.</summary>
    public List<List<float>> DailyPartChances { get; init; } = [];

    /// <summary>Number of parts that a paying player gets each day.</summary>
    public int VIPDailyParts { get; init; }
}

/// <param name="League">The lowest league in which the part can be found. League 0 is the best.</param>
/// <param name="Cost">Points that the part takes up in a deck. The player's level limits the total of a deck.</param>
public sealed record ResearchPart(int Category, int Rarity, int League, int Cost);
