namespace Zorvik.Network;

/// <summary>An item that can be bought with the game's own currencies, and the conditions for buying it.</summary>
public sealed record GoodsRules
{
    /// <summary>The lowest league with its own offers. League 9, in which new players start, has the same offers.</summary>
    public const int LastLeague = 8;

    /// <summary>Prices of one item. All of them are paid.</summary>
    public List<Price> Prices { get; init; } = [];

    /// <summary>Adapts the price and the rewards to the purchase, for example to the quantity. Null if they are always the same.</summary>
    public PriceModifier? Modifier { get; init; }

    /// <summary>Inventory category of the item; empty if it is used up immediately.</summary>
    public string Category { get; init; } = "";

    /// <summary>IDs of the same item at other prices. Players who own one of these own this item as well.</summary>
    public List<string> EquivalentItems { get; init; } = [];

    // MaxOwned and MaxPerDay are 0 if there is no limit. Players who own the whole content count as owners of the item.
    public int MaxOwned { get; init; }
    public int MaxPerDay { get; init; }

    public int MaxAtOnce { get; init; } = 1;

    /// <summary>
    /// The only league in which the item is offered, or null for all leagues. Beginners get the offers of <see cref="LastLeague"/>.
    /// </summary>
    public int? League { get; init; }

    /// <summary>Whether it is offered only for a while after the player has reached the league.</summary>
    public bool IsLeagueOffer { get; init; }

    /// <summary>Whether it is offered only to members of the club.</summary>
    public bool IsForMembers { get; init; }

    /// <summary>When the item is available; null for always.</summary>
    public List<SaleTime>? Times { get; init; }

    /// <summary>What is given for each item that is bought.</summary>
    public RewardPack Content { get; init; } = new();

    /// <summary>The research points that a player gets instead of a helmet that they already own, by the helmet's ID.</summary>
    public Dictionary<string, int> HelmetPrices { get; init; } = [];

    /// <summary>Random parts that the player gets in addition to the content.</summary>
    public PartDraws? Draws { get; init; }

    public int VIPDays { get; init; }

    /// <summary>
    /// The ID of the pass that the player gets with the item; empty if there is none. The player chooses the gifts of the pass later.
    /// </summary>
    public string Pass { get; init; } = "";

    /// <summary>The type of <see cref="Pass"/> in the player's data; empty for the yearly season pass, the only pass that includes a car.</summary>
    public string PassKind { get; init; } = "";

    /// <summary>Whether the item is a pass for a season of grands prix. The purchase request specifies the season.</summary>
    public bool IsEventPass { get; init; }

    /// <summary>The requirements for the car or a reward of a car event; null for other items.</summary>
    public CarEventTerms? CarEvent { get; init; }
}

/// <summary>
/// The requirements for getting an item of a car event: the event's car, or the reward for a tier. All races of such an event are driven in that car.
/// </summary>
/// <param name="Open">The period of the offer. It starts when the event's races open.</param>
/// <param name="MinSeconds">The minimum duration of a race.</param>
/// <param name="TierEnds">The number of races after which each tier is finished, counted from the start of the event.</param>
/// <param name="Tiers">The number of tiers that the player must have finished.</param>
public sealed record CarEventTerms(SaleTime Open, float MinSeconds, List<int> TierEnds, int Tiers)
{
    /// <summary>Returns the number of tiers that the player can have finished by now.</summary>
    public int CountTiers(int races, DateTime now)
    {
        double possible = (now - Open.Start).TotalSeconds / MinSeconds;
        return TierEnds.Count(end => end <= races && end <= possible);
    }
}

/// <summary>A period of sale, in UTC.</summary>
public readonly record struct SaleTime(DateTime Start, DateTime End);

/// <param name="Chances">
/// The probabilities of the rarities, the most common rarity first. If the list is empty, all parts have the most common rarity.
/// </param>
public sealed record PartDraws(int Min, int Max, List<float> Chances);
