using Network;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.UI;

namespace Map;

// The map's events: notifications, the player's ranks, and updates while the map is open.
public sealed partial class Map
{
    /// <summary>Minimum number of seconds between requests for the available events.</summary>
    private const double RefreshInterval = 60.0;

    /// <summary>The running request, until its response is shown on the map.</summary>
    private MapEventOperation? _pendingEventOperation;
    private double _nextRefreshTime;
    private Listeners<Action<MapInfo>> _flashEventAddedEvent;
    private Listeners<Action> _rankingBoardRetrievedEvent;

    /// <summary>Raised when a daily event has been added to the map.</summary>
    public event Action<MapInfo> FlashEventAdded
    {
        add => _flashEventAddedEvent.Add(value);
        remove => _flashEventAddedEvent.Remove(value);
    }

    /// <summary>Raised when the player's ranks have been received.</summary>
    public event Action RankingBoardRetrieved
    {
        add => _rankingBoardRetrievedEvent.Add(value);
        remove => _rankingBoardRetrievedEvent.Remove(value);
    }

    /// <summary>The player's ranks in their championships. Null until the backend has responded.</summary>
    public RankingBoard? RankingBoard { get; private set; }

    /// <summary>Returns the player's events that aren't over. Also updates the wallet in the header.</summary>
    public List<MapInfo> GetEventsForNotifications()
    {
        List<QuorEventProfile> profiles = QuorPlayerProgressionHelper.GetProfile()?.MapProfile.GetAllEvents() ?? [];
        HeaderMenu?.Display(QuorPlayerProgressionHelper.GetProfile(), UIHeaderMenu.DisplayFlags.Wallet);
        return MapInfoList.FindAll(place =>
            place.UsedEvent?.AsTimeEvent() is not null
            && !place.IsFinished()
            && profiles.Exists(profile => profile.UniqueID == place.UniqueID && profile.IsRegistered)
        );
    }

    public List<MapInfo> FindCurrentDailyEvents() => MapInfoList.FindAll(static place => place.UsedEvent is DailyEvent);

    /// <summary>Returns the first daily event that the player hasn't won yet, or the first one if all are won.</summary>
    public MapInfo? FindNextDailyEvent()
    {
        List<MapInfo> today = FindCurrentDailyEvents();
        return today.Find(static place => place.UsedEvent is DailyEvent { Complete: false }) ?? today.FirstOrDefault();
    }

    public int GetChampionshipCount() => MapInfoList.Count(static place => place.Type == MapInfo.MapInfoType.Championship);

    /// <summary>Returns the number of races in a championship, or 0 if the championship isn't on the map.</summary>
    public int GetRaceCount(int eventId) =>
        MapUtils
            .GetMapInfoByUniqueId(MapInfoList, MapInfo.MapInfoType.Championship, eventId)
            ?.Childrens?.Count(static child => child.Type == MapInfo.MapInfoType.Race)
        ?? 0;

    public int[] GetRegisteredEventPVPIds() =>
        MapInfoList
            .Where(static place =>
                place is { Type: MapInfo.MapInfoType.Championship, IsPvP: true } && EventHelpers.IsRegisteredToEvent(place.UniqueID)
            )
            .Select(static place => place.UniqueID)
            .ToArray();

    private void RequestEventRankings()
    {
        if (GetRegisteredEventPVPIds() is { Length: > 0 } registered)
        {
            LeaderBoardManager.TryGetInstance?.GetGlobalRankingBoardAsync(
                registered,
                new RankingBoardAsyncCallback(OnEventRankingBoardReceived)
            );
        }
    }

    /// <summary>Stores the ranks, unless the map was closed in the meantime.</summary>
    private void OnEventRankingBoardReceived(bool success, RankingBoard? board, RankingBoardAsyncCallback? nested, object? customData)
    {
        if (!success || board is null || !_canUpdate)
            return;
        RankingBoard = board;
        _rankingBoardRetrievedEvent.Alive?.Invoke();
        MapUtils.FillIconRanks(board, MapInfoList, isEvent: true);
    }

    /// <summary>Replaces the daily events on the map with the current ones.</summary>
    public void RefreshDailyEvents() =>
        Replace(
            static place => place.Type == MapInfo.MapInfoType.DailyEvent,
            today => MapBuilder.AddDailyEvents(today, _mapInfoTransform, this)
        );

    private void RefreshContests()
    {
        if (QuorPlayerProgressionHelper.GetProfile() is not { } player)
            return;
        Replace(IsContest, today =>
            MapBuilder.AddEventsFromDistricts(today, _mapInfoTransform, player.MapProfile.Districts, (int)player.GetTotalStars(), this)
        );
        RequestEventRankings();
    }

    private static bool IsContest(MapInfo place) => place is { Type: MapInfo.MapInfoType.Championship, IsPvP: true, IsRanked: false };

    /// <summary>
    /// Shows events that arrive after the map has opened. Requests new events when one on the map has ended. Does nothing while a menu is open.
    /// </summary>
    private void RefreshEventsIfDue()
    {
        if (MenuContext.MenuContextManager.GetLastContext() is not (null or MapUIMenuContext))
            return;
        if (_pendingEventOperation is { HasSucceeded: true })
        {
            _pendingEventOperation = null;
            RefreshDailyEvents();
            RefreshContests();
        }
        else if (Clock.RealTime >= _nextRefreshTime && HasEndedEvents())
        {
            _nextRefreshTime = Clock.RealTime + RefreshInterval;
            var questions = new QueuedAsyncOperations();
            questions.AddOperation(new MapPendingReportsOperation());
            _pendingEventOperation = new MapEventOperation();
            questions.AddOperation(_pendingEventOperation);
            questions.Execute();
        }
    }

    /// <summary>Returns whether an event on the map has ended.</summary>
    private bool HasEndedEvents()
    {
        List<Event>? dailyEvents = MapElementCatalog.Current?.GetDailyEvents();
        if (dailyEvents?.Exists(static each => each is DailyEvent today && today.EndDate <= ZorvikTime.UtcNow) == true)
            return true;
        return MapInfoList.Exists(static place => IsContest(place) && place.IsFinished());
    }

    private void Replace(Predicate<MapInfo> isFormer, Action<List<MapInfo>> add)
    {
        if (!_canUpdate || IconVisibility is not { } icons)
            return;
        List<MapInfo> former = MapInfoList.FindAll(isFormer);
        List<MapInfo> today = [];
        MapInfoList.RemoveAll(former.Contains);
        foreach (MapInfo place in former)
            UpdateEverySecondEvent -= place.OnUpdateEverySecond;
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
