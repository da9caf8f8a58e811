/*
 * Builds a table of what each league adds, from the catalogs of parts, customization and races.
 * BuildAll creates an empty entry per league, fills the entries through local functions that look
 * up the league for a tier, and finally calls Sum. Sum walks from the starting league to the
 * better ones, drops tracks and kinds of races met before, and stores running totals. The totals
 * therefore mean something only after Sum has run.
 */
using Zorvik.AsyncResources;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment;
using static GameManager;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>What a league brings that those below it don't have: parts, circuits, kinds of races, liveries and stickers.</summary>
public sealed class LeagueInfosRewards : IDeletable
{
    private const int EliteLeague = 0;

    /// <summary>Where the pictures of parts are; a part of several pools comes several times.</summary>
    public List<string> PartsIcon { get; private set; } = [];
    public int RndPoints { get; private set; }
    public List<int> TrackIds { get; private set; } = [];
    public List<SegmentType> GameModes { get; private set; } = [];

    /// <summary>Their pictures.</summary>
    public List<ResourcePath> Liveries { get; private set; } = [];
    public int StickerAmount { get; private set; }

    // With those of all leagues below.
    public int PartsTotal { get; private set; }
    public int RndTotal { get; private set; }
    public int TracksTotal { get; private set; }
    public int RacesTotal { get; private set; }

    public int NumberEarnedParts { get; private set; }
    public int NumberEarnedRnd { get; private set; }

    /// <summary>By league. The best ones have the smallest numbers.</summary>
    /// <param name="startingLeague">In which players begin.</param>
    /// <param name="maxLeague">The last one before the elite league, which stands in the table as well.</param>
    public static Dictionary<int, LeagueInfosRewards> BuildAll(int startingLeague, int maxLeague)
    {
        var leagues = new Dictionary<int, LeagueInfosRewards>();
        // With maxLeague 1 and startingLeague 10, this makes entries 1 to 10, and the next line
        // adds 0.
        for (int tier = maxLeague; tier <= startingLeague; tier++) leagues[tier] = new LeagueInfosRewards();
        leagues[EliteLeague] = new LeagueInfosRewards();
        // Without the database the caller still gets an entry for each league, all of them empty.
        if (DatabaseManager.TryGetInstance is not { } data) return leagues;
        AddParts(data);
        if (data.GetCatalog<KivoCustomizationCatalog>() is { } look)
        {
            foreach (MasterLiveryDescription livery in look.MasterLiveriesDescs?.Values.AsEnumerable() ?? []) FindUnlocking(livery)?.AddLivery(livery.IconPath);
            foreach (KivoStickerDescription sticker in look.StickerDescs?.Values.AsEnumerable() ?? []) FindUnlocking(sticker)?.AddStickerAmount(1);
        }
        if (data.GetCatalog<KivoRacesCatalog>() is { } races) AddRaces(races);
        // Has to follow all catalogs, since it counts what they have added. A missing catalog only
        // leaves its own share at nothing.
        Sum(leagues, startingLeague, maxLeague);
        return leagues;

        // Tiers outside the table go to its nearest end: with a starting league of 10, tier 12
        // counts as 10 and -1 as the elite league. A number between the elite league and maxLeague
        // has no entry and gives null.
        LeagueInfosRewards? Find(int tier) => leagues.GetValueOrDefault(Math.Clamp(tier, EliteLeague, startingLeague));

        // What comes only by reward or bundle belongs to no league, so it's left out.
        LeagueInfosRewards? FindUnlocking(KivoCustomizationTextureDescription item) =>
            item.UnlockingType == UnlockingType.RewardOrBundle ? null : Find(item.HighestLeagueToUnlock);

        // Each listing of a part in a pool counts as one; ids that the catalog doesn't describe
        // are skipped.
        void AddParts(DatabaseManager data)
        {
            if (data.GetCatalog<KivoRnDCatalog>()?.Description is not { } research) return;
            foreach (LeagueBlueprintPool pool in research.BlueprintDropsSettings.BlueprintPools)
                foreach (int part in pool.PartDescUIDs)
                    if (research.PerformancePartDescs.TryGetValue(part, out PerformancePartDescription? known)) Find(pool.LeagueTier)?.AddRewardPart(known, 1);
        }

        void AddRaces(KivoRacesCatalog races)
        {
            // Only duels count. Their races go to the league that the event requires at least, and
            // a race whose track is unknown or not allowed in the build adds neither track nor
            // kind.
            foreach (KivoRaceEvent duels in races.RaceEvents.Values.Where(static each => each.GameMode == DunvikGameModes.Duel))
            {
                if (Find(duels.MinimumLeagueID) is not { } league) continue;
                foreach (KivoRace race in duels.RacesUIDs.Where(races.ContainsRace).Select(races.FindRace))
                {
                    if (races.FindTrack(race.TrackUID) is not { AllowInBuild: true }) continue;
                    league.AddTrack(race.TrackUID);
                    league.AddGameMode(race.Segment);
                }
            }
        }
    }

    public void AddRewardPart(PerformancePartDescription desc, int amount)
    {
        PartsIcon.Add(desc.SpriteBundlePath);
        NumberEarnedParts += amount;
    }

    /// <summary>
    /// Both numbers grow together, but Sum reads only NumberEarnedRnd.
    /// </summary>
    public void AddRndPoints(int unlockedSlotsNb)
    {
        RndPoints += unlockedSlotsNb;
        NumberEarnedRnd += unlockedSlotsNb;
    }

    public void AddLivery(ResourcePath path) => Liveries.Add(path);
    public void AddStickerAmount(int amount) => StickerAmount += amount;

    public void AddGameMode(SegmentType segment)
    {
        // Sum takes the length of the list for its total, so a kind listed twice would count
        // twice. The same holds for AddTrack.
        if (!GameModes.Contains(segment)) GameModes.Add(segment);
    }

    public void AddTrack(int trackUID)
    {
        if (!TrackIds.Contains(trackUID)) TrackIds.Add(trackUID);
    }

    public void SetTotals(int parts, int rnd, int tracks, int races) => (PartsTotal, RndTotal, TracksTotal, RacesTotal) = (parts, rnd, tracks, races);

    /// <summary>Drops what others have brought already.</summary>
    public void CompareDoubles(List<SegmentType> gameModes, List<int> tracks)
    {
        GameModes.RemoveAll(gameModes.Contains);
        TrackIds.RemoveAll(tracks.Contains);
    }

    /// <summary>
    /// Puts new empty lists in place of the old ones, so a list that someone took before keeps its
    /// content. The numbers stay.
    /// </summary>
    public void Delete() => (PartsIcon, TrackIds, GameModes, Liveries) = ([], [], [], []);

    /// <summary>From the lowest league up. The elite league has no sums.</summary>
    private static void Sum(Dictionary<int, LeagueInfosRewards> leagues, int startingLeague, int maxLeague)
    {
        List<SegmentType> modes = [];
        List<int> tracks = [];
        (int parts, int points) = (0, 0);
        // Goes down in number, which is up in rank. If the starting league has tracks 1 and 2 and
        // the next one 2 and 3, the next keeps only 3, and its TracksTotal is 3.
        for (int tier = startingLeague; tier >= maxLeague; tier--)
        {
            LeagueInfosRewards league = leagues[tier];
            // Must come before the league's own entries join the collected ones, or it would drop
            // them all as doubles of themselves.
            league.CompareDoubles(modes, tracks);
            modes.AddRange(league.GameModes);
            tracks.AddRange(league.TrackIds);
            (parts, points) = (parts + league.NumberEarnedParts, points + league.NumberEarnedRnd);
            // Taken after adding, so the totals include this league.
            league.SetTotals(parts, points, tracks.Count, modes.Count);
        }
    }
}
