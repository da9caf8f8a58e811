namespace Zorvik.Network;

/// <summary>Something that the game's own currencies buy, and who may have it how often.</summary>
public sealed record GoodsRules
{
    /// <summary>The lowest league that is offered anything of its own.</summary>
    public const int LastLeague = 8;

    /// <summary>Prices for one; each of them is paid.</summary>
    public List<Price> Prices { get; init; } = [];

    /// <summary>For prices that follow from the purchase.</summary>
    public PriceModifier? Modifier { get; init; }

    /// <summary>Category under which inventories keep the thing; empty for what is used up at once.</summary>
    public string Category { get; init; } = "";

    /// <summary>Ids that are the same thing at another price: who has one of them has this.</summary>
    public List<string> EquivalentItems { get; init; } = [];

    // 0 for no limit. Who has all of its items has the thing.
    public int MaxOwned { get; init; }
    public int MaxPerDay { get; init; }

    public int MaxAtOnce { get; init; } = 1;

    /// <summary>The only league that is offered it. Beginners count to the last league that has offers.</summary>
    public int? League { get; init; }

    /// <summary>Only for a while after the player has come into the league.</summary>
    public bool IsLeagueOffer { get; init; }

    /// <summary>A thank-you for joining the club.</summary>
    public bool IsForMembers { get; init; }

    /// <summary>When the thing is there; null for always.</summary>
    public List<SaleTime>? Times { get; init; }

    /// <summary>What is given for each that is bought.</summary>
    public RewardPack Content { get; init; } = new();

    /// <summary>Parts whose rarity is drawn, beside those of the content.</summary>
    public PartDraws? Draws { get; init; }

    public int VIPDays { get; init; }

    /// <summary>The pass that comes with it, whose gifts the player chooses.</summary>
    public string Pass { get; init; } = "";

    /// <summary>As the game tells passes apart; empty for that of a season.</summary>
    public string PassKind { get; init; } = "";

    /// <summary>The pass of a season of grands prix, which the purchase names.</summary>
    public bool IsEventPass { get; init; }

    /// <summary>For those who race in an event around one car. The purchase tells how far they are.</summary>
    public CarEventTerms? CarEvent { get; init; }
}

/// <summary>What is had in an event around one car.</summary>
/// <param name="Open">From the first race on.</param>
/// <param name="MinSeconds">Nobody drives a race in less.</param>
/// <param name="TierEnds">So many races are done with each tier.</param>
/// <param name="Tiers">The player needs to have behind him.</param>
public sealed record CarEventTerms(SaleTime Open, float MinSeconds, List<int> TierEnds, int Tiers)
{
    /// <summary>Tiers that the player can have finished by now.</summary>
    public int CountTiers(int races, DateTime now)
    {
        double possible = (now - Open.Start).TotalSeconds / MinSeconds;
        return TierEnds.Count(end => end <= races && end <= possible);
    }
}

/// <summary>Universal time.</summary>
public readonly record struct SaleTime(DateTime Start, DateTime End);

/// <param name="Chances">Of each rarity, the commonest first. Without any all are of that one.</param>
public sealed record PartDraws(int Min, int Max, List<float> Chances);
