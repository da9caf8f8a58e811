using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.ResearchAndDevelopment;

public static class RnDHelpers
{
    /// <summary>The research of the player at this device; null while there is none.</summary>
    public static RnDProfile? GetRnDProfile() => (GameManager.TryGetInstance?.PlayerProfile as KivoPlayerProfile)?.RndProfile;

    /// <summary>None for an unknown part.</summary>
    public static PerformancePartDescription? FindPartDesc(int partUID) =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoRnDCatalog>()?.Description?.PerformancePartDescs.GetValueOrDefault(partUID);

    /// <summary>The strongest car, by its performance index, that all tuning levels are measured against.</summary>
    private const float FullTuningPI = 1500f;

    /// <summary>How a car with these points is tuned. Nothing says yet which point tunes what, so all levels are alike.</summary>
    public static DynamicSettings GenerateDynamicSettings(RuntimePerformanceStats stats) => new(Maths.Clamp01(stats.VehiclePI / FullTuningPI));

    /// <summary>The performance index of a car that is tuned like this.</summary>
    public static float GetPi(DynamicSettings settings) => settings.Level * FullTuningPI;

    /// <summary>
    /// The car of a rival who drives by himself: about as good as his league shows its cars, and by chance better at one thing than at another.
    /// </summary>
    /// <param name="leagueIndex">-1 for none: the car is then a little worse than it was.</param>
    public static RuntimePerformanceStats ScramblePerformanceStats(RuntimePerformanceStats stats, int leagueIndex, int eliteLeagueIndex)
    {
        const float worst = 0.85f;
        int total = (int)(SharedRandom.Range(worst, 1f) * stats.VehiclePI);
        if (leagueIndex != -1 && FindRivals(leagueIndex, eliteLeagueIndex) is { } range) total = (int)SharedRandom.Range(range.X, range.Y);
        if (total < 1) return new RuntimePerformanceStats(0, 0, 0, 0, 0, stats.Starter);
        var shares = new List<int>();
        for (int i = 0; i < 4; i++)
        {
            shares.Add((int)(total * SharedRandom.Range(0f, 0.5f)));
            total -= shares[^1];
        }
        shares.Add(total);
        shares.Shuffle();
        return new RuntimePerformanceStats(shares[0], shares[1], shares[2], Handling: shares[3], Brakes: shares[4], Starter: stats.Starter);
    }

    /// <summary>What the player has looked at, in his deck and beside it.</summary>
    public static List<int> GetNoLongerNewPartUIDs(RnDProfile profile) =>
        [.. profile.Deck.Concat(profile.Inventory).Where(static slot => slot.Part is { IsNew: false }).Select(static slot => slot.Part!.PartDescUID)];

    // Asked of the backend, which decides.

    public static void StartResearch(KivoPlayerProfile profile, int researchSlotUID, Action<bool, RnDProfile?>? callback) =>
        GSManager.Instance.AddRequest(new GSStartResearchRequest(profile, researchSlotUID, callback));

    public static void CompleteResearch(
        KivoPlayerProfile profile, int researchSlotUID, Action<bool, RnDProfile?, WalletProfile?, int[]?>? callback) =>
        GSManager.Instance.AddRequest(new GSCompleteResearchRequest(profile, researchSlotUID, callback));

    public static void UpgradePart(KivoPlayerProfile profile, int performancePartUID, Action<bool, PerformancePart?, WalletProfile?>? callback) =>
        GSManager.Instance.AddRequest(new GSUpgradePartRequest(profile, performancePartUID, callback));

    public static void RecyclePart(KivoPlayerProfile profile, int performancePartUID, Action<bool, PerformancePart?, WalletProfile?>? callback) =>
        GSManager.Instance.AddRequest(new GSRecyclePartRequest(profile, performancePartUID, callback));

    public static void UpdateDeck(KivoPlayerProfile profile, Action<bool, RnDProfile?>? callback) =>
        GSManager.Instance.AddRequest(new GSUpdateDecksRequest(profile, callback));

    /// <summary>Null without leagues.</summary>
    private static Vector2? FindRivals(int leagueIndex, int eliteLeagueIndex)
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>() is not { Description: { } ladder } leagues)
        {
            Logger.LogError(nameof(RnDHelpers), "Unable to get AI rival difficulty settings : null league catalog");
            return null;
        }
        ILeagueElement? league = leagueIndex == leagues.Configuration?.EliteLeagueIndex
            ? ladder.GetEliteLeague(eliteLeagueIndex, clampEliteLeagueIndex: true) : ladder.GetLeague(leagueIndex, clampLeagueIndex: true);
        return league?.AiRivalDifficultySettings.DisplayLeaguePiRange ?? Vector2.Zero;
    }
}
