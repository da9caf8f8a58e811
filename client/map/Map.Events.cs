using Network;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.UI;

namespace Map;

// Championships against others: who is told of them, and where the player stands.
public sealed partial class Map
{
    /// <summary>Seconds until the services are asked again for what is open.</summary>
    private const double RefreshTimeout = 60.0;

    /// <summary>The operation whose answer isn't on the map yet.</summary>
    private MapEventOperation? _pendingEventOperation;
    private double _nextRefreshTime;
    private Listeners<Action<MapInfo>> _flashEventAddedEvent;
    private Listeners<Action> _rankingBoardRetrievedEvent;

    /// <summary>An event of the day stands on the map.</summary>
    public event Action<MapInfo> FlashEventAdded { add => _flashEventAddedEvent.Add(value); remove => _flashEventAddedEvent.Remove(value); }

    /// <summary>The player's places are known.</summary>
    public event Action RankingBoardRetrieved { add => _rankingBoardRetrievedEvent.Add(value); remove => _rankingBoardRetrievedEvent.Remove(value); }

    /// <summary>The player's places in the championships that he takes part in. None until the services have told.</summary>
    public RankingBoard? RankingBoard { get; private set; }

    /// <summary>Events that the player takes part in and that aren't over.</summary>
    public List<MapInfo> GetEventsForNotifications()
    {
        List<QuorEventProfile> known = QuorPlayerProgressionHelper.GetProfile()?.MapProfile.GetAllEvents() ?? [];
        HeaderMenu?.Display(QuorPlayerProgressionHelper.GetProfile(), UIHeaderMenu.DisplayFlags.Wallet);
        return MapInfoList.FindAll(place => place.UsedEvent?.AsTimeEvent() is not null && !place.IsFinished()
            && known.Exists(profile => profile.UniqueID == place.UniqueID && profile.IsRegistered));
    }

    public List<MapInfo> FindCurrentDailyEvents() => MapInfoList.FindAll(static place => place.UsedEvent is DailyEvent);
    public int GetChampionshipCount() => MapInfoList.Count(static place => place.Type == MapInfo.MapInfoType.Championship);

    /// <summary>None in a championship that isn't there.</summary>
    public int GetRaceCount(int eventId) => MapUtils.GetMapInfoByUniqueId(MapInfoList, MapInfo.MapInfoType.Championship, eventId)?.Childrens
        ?.Count(static child => child.Type == MapInfo.MapInfoType.Race) ?? 0;

    public int[] GetRegisteredEventPVPIds() =>
    [
        .. MapInfoList.Where(static place => place is { Type: MapInfo.MapInfoType.Championship, IsPvP: true } && EventHelpers.IsRegisteredToEvent(place.UniqueID))
            .Select(static place => place.UniqueID),
    ];

    private void RequestEventRankings()
    {
        if (GetRegisteredEventPVPIds() is { Length: > 0 } registered)
            LeaderBoardManager.TryGetInstance?.GetGlobalRankingBoardAsync(registered, new RankingBoardAsyncCallback(OnEventRankingBoardReceived));
    }

    /// <summary>The map may have been left since.</summary>
    private void OnEventRankingBoardReceived(bool success, RankingBoard? board, RankingBoardAsyncCallback? nested, object? customData)
    {
        if (!success || board is null || !_canUpdate) return;
        RankingBoard = board;
        _rankingBoardRetrievedEvent.Alive?.Invoke();
        MapUtils.FillIconRanks(board, MapInfoList, isEvent: true);
    }

    /// <summary>Others have taken the place of those that stood there.</summary>
    public void RefreshDailyEvents() =>
        Replace(static place => place.Type == MapInfo.MapInfoType.DailyEvent, today => MapBuilder.AddDailyEvents(today, _mapInfoTransform, this));

    private void RefreshContests()
    {
        if (QuorPlayerProgressionHelper.GetProfile() is not { } player) return;
        Replace(IsContest, today => MapBuilder.AddEventsFromDistricts(today, _mapInfoTransform, player.MapProfile.Districts, (int)player.GetTotalStars(), this));
        RequestEventRankings();
    }

    private static bool IsContest(MapInfo place) => place is { Type: MapInfo.MapInfoType.Championship, IsPvP: true, IsRanked: false };

    /// <summary>The day or the week may turn while the map is open, and the services may be slow. Who looks at an event isn't disturbed.</summary>
    private void ObserveEvents()
    {
        if (MenuContext.MenuContextManager.GetLastContext() is not (null or MapUIMenuContext)) return;
        if (_pendingEventOperation is { HasResponse: true })
        {
            _pendingEventOperation = null;
            RefreshDailyEvents();
            RefreshContests();
        }
        else if (Clock.RealTime >= _nextRefreshTime && HasEndedEvents())
        {
            _nextRefreshTime = Clock.RealTime + RefreshTimeout;
            var questions = new QueuedAsyncOperations();
            questions.AddOperation(new MapPendingReportsOperation());
            questions.AddOperation(_pendingEventOperation = new MapEventOperation());
            questions.Execute();
        }
    }

    /// <summary>Whether an event that the services have told is over by now.</summary>
    private bool HasEndedEvents() => MapElementCatalog.Current?.GetDailyEvents().Any(static each => each is DailyEvent today && today.EndDate <= ZorvikTime.UtcNow) == true
        || MapInfoList.Exists(static place => IsContest(place) && place.IsFinished());

    private void Replace(Predicate<MapInfo> isFormer, Action<List<MapInfo>> add)
    {
        if (!_canUpdate || IconVisibility is not { } icons) return;
        List<MapInfo> former = MapInfoList.FindAll(isFormer), today = [];
        MapInfoList.RemoveAll(former.Contains);
        foreach (MapInfo place in former) UpdateEverySecondEvent -= place.OnUpdateEverySecond;
        RemoveDaridIconAndMapInfos(former);
        add(today);
        MapInfoList.AddRange(today);
        foreach (MapInfo place in today)
        {
            CreateIcons(place);
            icons.ShowIcon(place, enable: true);
        }
        icons.ApplyVisibility(today);
        ShortcutsMenu?.RefreshButtons();
    }
}
