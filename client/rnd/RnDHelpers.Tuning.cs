using Zorvik.Kivo.Catalogs.League;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.ResearchAndDevelopment;

// How points tune a car, and which ones rivals have.
public static partial class RnDHelpers
{
    private const int CurrentDeck = -1;

    private static readonly RnDPerformanceStat[] _stats = Enum.GetValues<RnDPerformanceStat>();

    /// <summary>Names the bindings of cars from another season; none for those of this one.</summary>
    public static string? CustomPerformanceStatsBindingID { private get; set; }

    private static PerformanceStatsBindings? Bindings => Catalog?.Description is not { } description ? null
        : string.IsNullOrEmpty(CustomPerformanceStatsBindingID) ? description.DefaultPerformanceStatsBindings
        : description.GetCustomPerformanceStatsBindings(CustomPerformanceStatsBindingID);

    /// <summary>How a car with these points is tuned.</summary>
    public static DynamicSettings GenerateDynamicSettings(RuntimePerformanceStats stats)
    {
        var settings = new DynamicSettings(0f);
        if (Bindings is not { } bindings) return settings;
        foreach (RnDPerformanceStat stat in _stats)
        {
            float gain = stats.GetStat(stat) * bindings.GetBindingRatio(stat);
            foreach (DynamicSettingsLevelType level in bindings.GetSettings(stat) ?? []) settings[level] += gain;
        }
        return settings;
    }

    /// <summary>How the player's car is tuned with the deck in use.</summary>
    public static DynamicSettings GenerateDynamicSettings(IRnDProfile profile) => GenerateDynamicSettings(ComputeCarStats(profile));

    /// <summary>The same where cars may only be so good.</summary>
    public static DynamicSettings GenerateDynamicSettingsCapped(IRnDProfile profile, int cappedPI) =>
        GenerateDynamicSettings(ApplyPiLimit(ComputeCarStats(profile), cappedPI));

    /// <summary>What the car can do with the deck in use, its legendary parts included.</summary>
    public static RuntimePerformanceStats ComputeCarStats(IRnDProfile profile) =>
        profile.ComputeTotalPerformanceStats(CurrentDeck) + profile.ComputeLegendariesPerformanceStats(CurrentDeck);

    /// <summary>How much higher the index of whatever the player drives is than without any research.</summary>
    public static int ComputeResearchIndex() =>
        GetRnDProfile() is { } research ? ComputeCarStats(research).VehiclePI - research.RetrieveBasePerformanceStats().VehiclePI : 0;

    /// <summary>Points that go beyond a performance index are taken off evenly. Below 0 there is no limit.</summary>
    public static RuntimePerformanceStats ApplyPiLimit(RuntimePerformanceStats stats, int cappedPi)
    {
        int pi = stats.VehiclePI;
        if (cappedPi < 0 || cappedPi >= pi) return stats;
        RuntimePerformanceStats scaled = stats * (cappedPi / (float)pi);
        return scaled with { Power = scaled.Power + cappedPi - scaled.VehiclePI };
    }

    /// <summary>The performance index of a car that is tuned like this, by the first level that each kind of points tunes.</summary>
    public static float GetPi(DynamicSettings settings)
    {
        if (Bindings is not { } bindings) return 0f;
        float pi = 0f;
        foreach (RnDPerformanceStat stat in _stats)
            if (bindings.GetSettings(stat) is [var level, ..]) pi += settings[level] / bindings.GetBindingRatio(stat);
        return pi;
    }

    /// <summary>
    /// The car of a rival who drives by himself: about as good as the one that he will drive, and by chance better at one thing than at another.
    /// </summary>
    /// <param name="leagueIndex">-1 for none: the car is then a little worse than it was.</param>
    /// <param name="cups">His own.</param>
    public static RuntimePerformanceStats ScramblePerformanceStats(RuntimePerformanceStats stats, int leagueIndex, int eliteLeagueIndex, int cups)
    {
        const float worst = 0.85f, chance = 0.05f;
        int total = (int)(SharedRandom.Range(worst, 1f) * stats.VehiclePI);
        if (leagueIndex != -1 && FindRivalsPi(leagueIndex, eliteLeagueIndex, cups) is { } usual) total = (int)(usual * SharedRandom.Range(1f - chance, 1f + chance));
        if (total < 1) return new RuntimePerformanceStats(0, 0, 0, 0, 0, stats.Starter);
        var shares = new List<int>();
        for (int i = 0; i < 4; i++)
        {
            shares.Add((int)(total * SharedRandom.Range(0f, 0.5f)));
            total -= shares[^1];
        }
        shares.Add(total);
        shares.Shuffle();
        return new RuntimePerformanceStats(shares[0], shares[1], shares[2], brakes: shares[4], handling: shares[3], starter: stats.Starter);
    }

    /// <summary>The further somebody has come in his league, the better are its cars. Null without leagues.</summary>
    private static float? FindRivalsPi(int leagueIndex, int eliteLeagueIndex, int cups)
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>() is not { Description: { } ladder } leagues)
        {
            Logger.LogError(nameof(RnDHelpers), "Unable to get AI rival difficulty settings : null league catalog");
            return null;
        }
        bool isElite = leagueIndex == leagues.Configuration?.EliteLeagueIndex;
        ILeagueElement? league = isElite
            ? ladder.GetEliteLeague(eliteLeagueIndex, clampEliteLeagueIndex: true) : ladder.GetLeague(leagueIndex, clampLeagueIndex: true);
        if (league is null)
        {
            Logger.LogError(nameof(RnDHelpers), isElite ? "Elite league is null" : "League is null");
            return 0f;
        }
        Vector2 range = league.AiRivalDifficultySettings.DisplayLeaguePiRange;
        return Maths.Lerp(range.X, range.Y, league.GetProgressionPercentage(cups));
    }
}
