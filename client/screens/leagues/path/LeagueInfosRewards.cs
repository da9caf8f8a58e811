using Zorvik.AsyncResources;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment;
using static GameManager;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The new rewards of a league: parts, tracks, race types, liveries and stickers.</summary>
public sealed class LeagueInfosRewards : IDeletable
{
    private const int EliteLeague = 0;

    private List<string> _partsIcon = [];
    private int _rndPoints;
    private List<int> _trackIds = [];
    private List<SegmentType> _gameModes = [];
    private List<ResourcePath> _liveries = [];
    private int _stickerAmount;
    private int _partsTotal;
    private int _rndTotal;
    private int _tracksTotal;
    private int _racesTotal;

    /// <summary>Paths of the part icons. A part that is in several pools is listed several times.</summary>
    public List<string> PartsIcon => _partsIcon;
    public int RndPoints => _rndPoints;
    public List<int> TrackIds => _trackIds;
    public List<SegmentType> GameModes => _gameModes;

    /// <summary>Paths of the livery pictures.</summary>
    public List<ResourcePath> Liveries => _liveries;
    public int StickerAmount => _stickerAmount;

    // Totals including all lower leagues.
    public int PartsTotal => _partsTotal;
    public int RndTotal => _rndTotal;
    public int TracksTotal => _tracksTotal;
    public int RacesTotal => _racesTotal;

    public int NumberEarnedParts { get; private set; }
    public int NumberEarnedRnd { get; private set; }

    /// <summary>Returns the rewards by league. Lower numbers are better leagues.</summary>
    /// <param name="startingLeague">The league in which players start.</param>
    /// <param name="maxLeague">The best league below the elite league. The result also contains the elite league.</param>
    public static Dictionary<int, LeagueInfosRewards> BuildAll(int startingLeague, int maxLeague)
    {
        var leagues = new Dictionary<int, LeagueInfosRewards>();
        for (int tier = maxLeague; tier <= startingLeague; tier++)
            leagues[tier] = new LeagueInfosRewards();
        leagues[EliteLeague] = new LeagueInfosRewards();
        if (DatabaseManager.TryGetInstance is not { } data)
            return leagues;
        AddParts(data);
        if (data.GetCatalog<KivoCustomizationCatalog>() is { } look)
        {
            foreach (MasterLiveryDescription livery in look.MasterLiveriesDescs?.Values.AsEnumerable() ?? [])
                FindUnlocking(livery)?.AddLivery(livery.IconPath);
            foreach (KivoStickerDescription sticker in look.StickerDescs?.Values.AsEnumerable() ?? [])
                FindUnlocking(sticker)?.AddStickerAmount(1);
        }
        if (data.GetCatalog<KivoRacesCatalog>() is { } races)
            AddRaces(races);
        Sum(leagues, startingLeague, maxLeague);
        return leagues;

        LeagueInfosRewards? Find(int tier) => leagues.GetValueOrDefault(Math.Clamp(tier, EliteLeague, startingLeague));

        LeagueInfosRewards? FindUnlocking(KivoCustomizationTextureDescription item) =>
            item.UnlockingType == UnlockingType.RewardOrBundle ? null : Find(item.HighestLeagueToUnlock);

        void AddParts(DatabaseManager data)
        {
            if (data.GetCatalog<KivoRnDCatalog>()?.Description is not { } research)
                return;
            foreach (LeagueBlueprintPool pool in research.BlueprintDropsSettings.BlueprintPools)
            {
                foreach (int part in pool.PartDescUIDs)
                    if (research.PerformancePartDescs.TryGetValue(part, out PerformancePartDescription? description))
                        Find(pool.LeagueTier)?.AddRewardPart(description, 1);
            }
        }

        void AddRaces(KivoRacesCatalog races)
        {
            foreach (KivoRaceEvent duels in races.RaceEvents.Values.Where(static each => each.GameMode == DunvikGameModes.Duel))
            {
                if (Find(duels.MinimumLeagueID) is not { } league)
                    continue;
                foreach (KivoRace race in duels.RacesUIDs.Where(races.ContainsRace).Select(races.FindRace))
                {
                    if (races.FindTrack(race.TrackUID) is not { AllowInBuild: true })
                        continue;
                    league.AddTrack(race.TrackUID);
                    league.AddGameMode(race.Segment);
                }
            }
        }
    }

    public void AddRewardPart(PerformancePartDescription desc, int amount)
    {
        _partsIcon.Add(desc.SpriteBundlePath);
        NumberEarnedParts += amount;
    }

    public void AddRndPoints(int unlockedSlotsNb)
    {
        _rndPoints += unlockedSlotsNb;
        NumberEarnedRnd += unlockedSlotsNb;
    }

    public void AddLivery(ResourcePath path) => _liveries.Add(path);

    public void AddStickerAmount(int amount) => _stickerAmount += amount;

    public void AddGameMode(SegmentType segment)
    {
        if (!_gameModes.Contains(segment))
            _gameModes.Add(segment);
    }

    public void AddTrack(int trackUID)
    {
        if (!_trackIds.Contains(trackUID))
            _trackIds.Add(trackUID);
    }

    public void SetTotals(int parts, int rnd, int tracks, int races)
    {
        _partsTotal = parts;
        _rndTotal = rnd;
        _tracksTotal = tracks;
        _racesTotal = races;
    }

    /// <summary>Removes what lower leagues have unlocked already.</summary>
    public void CompareDoubles(List<SegmentType> gameModes, List<int> tracks)
    {
        _gameModes.RemoveAll(gameModes.Contains);
        _trackIds.RemoveAll(tracks.Contains);
    }

    public void Delete()
    {
        _partsIcon = [];
        _trackIds = [];
        _gameModes = [];
        _liveries = [];
    }

    /// <summary>Computes the totals from the lowest league up. The elite league has none.</summary>
    private static void Sum(Dictionary<int, LeagueInfosRewards> leagues, int startingLeague, int maxLeague)
    {
        List<SegmentType> modes = [];
        List<int> tracks = [];
        int parts = 0;
        int points = 0;
        for (int tier = startingLeague; tier >= maxLeague; tier--)
        {
            LeagueInfosRewards league = leagues[tier];
            league.CompareDoubles(modes, tracks);
            modes.AddRange(league.GameModes);
            tracks.AddRange(league.TrackIds);
            parts += league.NumberEarnedParts;
            points += league.NumberEarnedRnd;
            league.SetTotals(parts, points, tracks.Count, modes.Count);
        }
    }
}
