using Zorvik.Kivo.Catalogs.League;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.ResearchAndDevelopment;

// Converts stats to the car's tuning, and generates stats for rivals.
public static partial class RnDHelpers
{
    private const int CurrentDeck = -1;

    private static readonly RnDPerformanceStat[] _stats = Enum.GetValues<RnDPerformanceStat>();

    /// <summary>ID of the bindings that convert stats to tuning. Set for cars from another season; null for this season.</summary>
    public static string? CustomPerformanceStatsBindingID { private get; set; }

    private static PerformanceStatsBindings? Bindings =>
        Catalog?.Description is not { } description ? null
        : string.IsNullOrEmpty(CustomPerformanceStatsBindingID) ? description.DefaultPerformanceStatsBindings
        : description.GetCustomPerformanceStatsBindings(CustomPerformanceStatsBindingID);

    /// <summary>Returns the tuning of a car with these stats.</summary>
    public static DynamicSettings GenerateDynamicSettings(RuntimePerformanceStats stats)
    {
        var settings = new DynamicSettings(0f);
        if (Bindings is not { } bindings)
            return settings;
        foreach (RnDPerformanceStat stat in _stats)
        {
            float gain = stats.GetStat(stat) * bindings.GetBindingRatio(stat);
            foreach (DynamicSettingsLevelType level in bindings.GetSettings(stat) ?? [])
                settings[level] += gain;
        }
        return settings;
    }

    /// <summary>Returns the tuning of the player's car with the current deck.</summary>
    public static DynamicSettings GenerateDynamicSettings(IRnDProfile profile) => GenerateDynamicSettings(ComputeCarStats(profile));

    /// <summary>Returns the tuning with a limited performance index.</summary>
    public static DynamicSettings GenerateDynamicSettingsCapped(IRnDProfile profile, int cappedPI) =>
        GenerateDynamicSettings(ApplyPiLimit(ComputeCarStats(profile), cappedPI));

    /// <summary>Returns the car's stats with the current deck, including legendary parts.</summary>
    public static RuntimePerformanceStats ComputeCarStats(IRnDProfile profile) =>
        profile.ComputeTotalPerformanceStats(CurrentDeck) + profile.ComputeLegendariesPerformanceStats(CurrentDeck);

    /// <summary>Returns by how much research raises the performance index of the player's cars.</summary>
    public static int ComputeResearchIndexGain() =>
        GetRnDProfile() is { } research ? ComputeCarStats(research).VehiclePI - research.RetrieveBasePerformanceStats().VehiclePI : 0;

    /// <summary>Scales the stats down to a performance index. A negative index means no limit.</summary>
    public static RuntimePerformanceStats ApplyPiLimit(RuntimePerformanceStats stats, int cappedPi)
    {
        int pi = stats.VehiclePI;
        if (cappedPi < 0 || cappedPi >= pi)
            return stats;
        RuntimePerformanceStats scaled = stats * (cappedPi / (float)pi);
        return scaled with { Power = scaled.Power + cappedPi - scaled.VehiclePI };
    }

    /// <summary>Returns the performance index of a tuning.</summary>
    public static float GetPi(DynamicSettings settings)
    {
        if (Bindings is not { } bindings)
            return 0f;
        float pi = 0f;
        foreach (RnDPerformanceStat stat in _stats)
            if (bindings.GetSettings(stat) is [var level, ..])
                pi += settings[level] / bindings.GetBindingRatio(stat);
        return pi;
    }

    /// <summary>Generates random stats for an AI rival. Their total is about as high as usual in the league.</summary>
    /// <param name="leagueIndex">If it is -1, the rival is a little worse than the given stats.</param>
    /// <param name="cups">The rival's own cups.</param>
    public static RuntimePerformanceStats ScramblePerformanceStats(
        RuntimePerformanceStats stats,
        int leagueIndex,
        int eliteLeagueIndex,
        int cups
    )
    {
        const float worst = 0.85f;
        const float chance = 0.05f;
        int total = (int)(SharedRandom.Range(worst, 1f) * stats.VehiclePI);
        if (leagueIndex != -1 && FindRivalsPi(leagueIndex, eliteLeagueIndex, cups) is { } usual)
            total = (int)(usual * SharedRandom.Range(1f - chance, 1f + chance));
        if (total < 1)
            return new RuntimePerformanceStats(0, 0, 0, 0, 0, stats.Starter);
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

    /// <summary>Returns the usual performance index of AI rivals in a league, or null without leagues.</summary>
    private static float? FindRivalsPi(int leagueIndex, int eliteLeagueIndex, int cups)
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>() is not { Description: { } ladder } leagues)
        {
            Logger.LogError(nameof(RnDHelpers), "Unable to get AI rival difficulty settings : null league catalog");
            return null;
        }
        bool isElite = leagueIndex == leagues.Configuration?.EliteLeagueIndex;
        ILeagueElement? league = isElite
            ? ladder.GetEliteLeague(eliteLeagueIndex, clampEliteLeagueIndex: true)
            : ladder.GetLeague(leagueIndex, clampLeagueIndex: true);
        if (league is null)
        {
            Logger.LogError(nameof(RnDHelpers), isElite ? "Elite league is null" : "League is null");
            return 0f;
        }
        Vector2 range = league.AiRivalDifficultySettings.DisplayLeaguePiRange;
        return Maths.Lerp(range.X, range.Y, league.GetProgressionPercentage(cups));
    }
}
