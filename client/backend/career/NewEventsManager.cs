/*
 * Compares the player's state at each opening of the world map with what was remembered before,
 * and passes the differences to an INewContent. Championships are found by star count, remembered
 * as a single number, and multiplayer events by a list of ids that were already announced. Levels
 * of a newly unlocked zone are announced directly from the cloud event, with nothing remembered.
 * The remembered state is read on the first frame and written when the app pauses or quits.
 */
using System.Globalization;
using NewContent;
using QuorProfile;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;

/// <summary>Receives what is new on the world map.</summary>
public interface INewContent
{
    /// <summary>
    /// Ids of championships, multiplayer events and zone levels all arrive here, with nothing to
    /// tell them apart.
    /// </summary>
    void Announce(int uniqueId);
    void Withdraw(int uniqueId);
}

/// <summary>Finds championships, multiplayer events and car dealers that have opened on the world map since the player's last visit.</summary>
public sealed class NewEventsManager : Singleton<NewEventsManager>
{
    internal static readonly string OldStarCountKey = "OldStarCount";
    internal static readonly string HandledEventsKey = "HandledEvents";

    private readonly List<int> _handledEvents = [];
    private int _oldStarCount;
    private int _currentStarCount;

    /// <summary>Receives the new content. By default, this is the manager of the game's badges.</summary>
    public INewContent? NewContent { get; set; }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted += OnGameModeStarted;
        global::Map.MapClouds.CloudsDisappearedEvent += OnZoneUnlocked;
        // A receiver that was set before the first frame is kept.
        NewContent ??= NewContentManager.TryGetInstance;
        LoadData();
    }

    protected override void OnAppPause(bool paused)
    {
        if (paused)
            SaveData();
    }

    protected override void OnAppQuit() => SaveData();

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= OnGameModeStarted;
        // The event is static, so a handler left on it would keep this manager reachable and be
        // called after its destruction.
        global::Map.MapClouds.CloudsDisappearedEvent -= OnZoneUnlocked;
        base.OnDestroy();
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        if (mode is not global::Map.Map map)
            return;
        // Without a profile the old count stays unchanged, so stars gained since then still count
        // at the next visit.
        if (QuorPlayerProgressionHelper.GetProfile() is not { } player)
            return;
        _currentStarCount = player.Stars;
        CheckForNewSoloEvents(map);
        CheckForNewMultiplayerEvents(player.MapProfile);
        _oldStarCount = _currentStarCount;
    }

    private void CheckForNewSoloEvents(global::Map.Map map)
    {
        HashSet<int>? available = QuorPlayerProgressionHelper.GetAvailableChampionshipSoloFromMapProfile();
        List<(ChampionshipSolo, int)> order = QuorPlayerProgressionHelper.GetChampionshipSoloUnlockOrderAndNeededStars(available);
        foreach ((ChampionshipSolo championship, int neededStars) in order)
        {
            int id = championship.UniqueID;
            // Stopping here relies on the list being sorted by needed stars. With 10 old and 14
            // current stars, a need of 10 is passed over, 12 and 14 can be announced, and 15 ends
            // the search.
            if (neededStars > _currentStarCount)
                return;
            if (
                neededStars > _oldStarCount
                && !QuorPlayerProgressionHelper.IsChampionshipSoloFinished(id)
                && !QuorPlayerProgressionHelper.IsChampionshipAtLeastOneStar(id)
                && map.MapInfoList.Exists(shown => shown.UniqueID == id && !shown.IsLocked)
            )
                NewContent?.Announce(id);
        }
    }

    private void CheckForNewMultiplayerEvents(QuorMapProfile map)
    {
        // ContainsEvent is checked first, so the lookup after it can count on a result.
        int[] events = map.GetAllEvents()
            .Select(static each => each.UniqueID)
            .Where(static id =>
                MapElementCatalog.Current is { } catalog
                && catalog.ContainsEvent(id)
                && catalog.FindMapElementEvent(id)!.Type == MapElementType.EventPvP
            )
            .ToArray();
        foreach (int id in events)
            if (map.IsEventFinished(id) && _handledEvents.Remove(id))
                NewContent?.Withdraw(id);
        int[] started = [.. events.Where(id => map.IsEventStarted(id) && !map.IsEventFinished(id))];
        // Forgets events that are no longer running, without withdrawing them. If 5, 7 and 9 were
        // handled, 5 is now finished, 7 and 8 are running and 9 has left the map, then 5 is
        // withdrawn above, 9 is dropped here, 8 is announced below, and 7 and 8 remain.
        _handledEvents.RemoveAll(id => !started.Contains(id));
        // The array completes the comparison before the loop adds to the list it compares with.
        foreach (int id in started.Except(_handledEvents).ToArray())
        {
            NewContent?.Announce(id);
            _handledEvents.Add(id);
        }
    }

    private void OnZoneUnlocked(int zoneUID)
    {
        foreach (int level in MapElementCatalog.Current?.FindZone(zoneUID)?.LevelList ?? [])
            NewContent?.Announce(level);
    }

    /// <summary>Loads the number of stars and the handled events. Skips entries that aren't numbers.</summary>
    private void LoadData()
    {
        if (StoredPrefsHelper.TryGetInt(OldStarCountKey, out int stars))
            _oldStarCount = stars;
        if (!StoredPrefsHelper.TryGetString(HandledEventsKey, out string handled))
            return;
        // Appends to the list without clearing it, so loading must happen only once.
        foreach (string piece in handled.Split(';'))
            if (int.TryParse(piece, CultureInfo.InvariantCulture, out int id))
                _handledEvents.Add(id);
    }

    private void SaveData()
    {
        StoredPrefsHelper.SetInt(OldStarCountKey, _oldStarCount);
        StoredPrefsHelper.SetString(
            HandledEventsKey,
            string.Join(';', _handledEvents.Select(static id => id.ToString(CultureInfo.InvariantCulture)))
        );
    }
}
