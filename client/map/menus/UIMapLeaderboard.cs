/*
 * Fills a virtual list with the rows of a leaderboard and writes the player's rank on the matching
 * map icon. FirstInit attaches the cell handlers and fixes whether this is a race or a
 * championship. ClearLeaderboard is for the start of a request and shows a waiting sign;
 * FillLeaderboard is for its result, and removes the sign. The grid then asks for its cells by
 * index, and OnCellInit fills each from Leaderboard, CurrentEvent and CurrentRace, which therefore
 * have to be set before the grid is rebuilt.
 */
using Map;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Kivo.Leaderboards;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.UI;

/// <summary>The leaderboard of a championship or of one of its races. It also updates the player's rank on the map.</summary>
public sealed class UIMapLeaderboard : Component
{
    /// <summary>
    /// Marks the row that is added for a player who has no entry in the leaderboard.
    /// </summary>
    private const float NoResult = -1f;

    [Authored]
    internal Canvas? _canvas;

    /// <summary>The list of players. Its rows have a <see cref="UIChampionshipRankField"/>.</summary>
    [Authored]
    internal GridLayoutGroupDynamic _content = null!;

    [Authored]
    internal ScrollBar? _scrollBar;

    [Authored]
    internal ToggleGroup _scrollToggleGroup = null!;

    /// <summary>Follows the row of the player whose details are shown.</summary>
    [Authored]
    internal UIFollower? _selectedCell;

    /// <summary>Longer leaderboards show flags instead of the players' pictures.</summary>
    [Authored]
    internal int _downloadPlayerImageMaxCount = 50;

    /// <summary>
    /// The waiting sign of the current request, or null. Created by ClearLeaderboard and removed by
    /// EndWaiting.
    /// </summary>
    private AsyncOperationWaiting? _operationWaiting;
    private Listeners<Action<LeaderBoard>> _leaderBoardFilledEvent;

    public event Action<LeaderBoard> LeaderBoardFilled
    {
        add => _leaderBoardFilledEvent.Add(value);
        remove => _leaderBoardFilledEvent.Remove(value);
    }

    public Canvas? Canvas
    {
        get => _canvas;
        set => _canvas = value;
    }

    public GridLayoutGroupDynamic Content
    {
        get => _content;
        set => _content = value;
    }

    public ScrollBar? ScrollBar
    {
        get => _scrollBar;
        set => _scrollBar = value;
    }

    public ToggleGroup ScrollToggleGroup
    {
        get => _scrollToggleGroup;
        set => _scrollToggleGroup = value;
    }

    public UIFollower? SelectedCell => _selectedCell;
    public int DownloadPlayerImageMaxCount => _downloadPlayerImageMaxCount;
    public LeaderBoard? Leaderboard { get; private set; }
    public bool IsRace { get; private set; }
    public Event? CurrentEvent { get; private set; }
    public MapRace? CurrentRace { get; private set; }

    /// <summary>
    /// Searches the grid anew on each use and includes inactive cells, so avoid it in code that
    /// runs often.
    /// </summary>
    private UIChampionshipRankField[] Rows => _content.GetComponentsInChildren<UIChampionshipRankField>(includeInactive: true);

    /// <summary>Initialises the leaderboard. Must be called once.</summary>
    public void FirstInit(bool isRace, IMenu menu, SceneObject? carPanel)
    {
        // A second call would attach the handlers again, and each cell would be set up twice.
        _content.InitCell += OnCellInit;
        _content.DeInitCell += OnCellDeInit;
        IsRace = isRace;
        _content.NbVirtualChildren = 0;
    }

    /// <summary>Clears the rows and shows that a new leaderboard is loading.</summary>
    public void ClearLeaderboard()
    {
        // The field holds a single waiter, so the previous one must be removed before it is
        // overwritten.
        EndWaiting();
        _operationWaiting = AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(
            _content.Transform.Parent?.Parent as UiRect,
            buttonsToDisable: null
        );
        // Without a leaderboard OnCellInit returns at once, so no cell can show old players while
        // loading.
        Leaderboard = null;
        _content.NbVirtualChildren = 0;
        _content.Reinit(keepPosition: false);
    }

    public void FillLeaderboard(LeaderBoard leaderBoard, Event? currentEvent, MapRace? currentRace)
    {
        CurrentEvent = currentEvent;
        CurrentRace = currentRace;
        Leaderboard = leaderBoard;
        // Done before the profile check, so the waiting sign also goes away when filling stops
        // there.
        EndWaiting();
        if (QuorPlayerProgressionHelper.GetProfile() is null)
        {
            Logger.LogError(nameof(UIMapLeaderboard), "Player profile cast failed");
            return;
        }
        // Must come before the rows are counted: a leaderboard of 10 without the player becomes
        // 11, with the player last. The row is added to the caller's object, not to a copy.
        if (LeaderBoard.GetPlayerLogin() is { Length: > 0 } login && !IsPlayerInLeaderboard(leaderBoard, login))
            AddEmptyPlayerInLeaderboard(leaderBoard, login);
        _content.NbVirtualChildren = leaderBoard.RankFields.Count;
        _content.Reinit(keepPosition: false);
        if (_scrollBar != null)
            _scrollBar.Value = 0f;
        ShowRankOnMap(leaderBoard.PlayerRank);
        // Ranks start at 1 and cells at 0, so rank 5 centres cell 4. Rank 0 and negative ranks
        // both give -1.
        _content.CenterToItem(Math.Max(leaderBoard.PlayerRank, 0) - 1);
        // Despite its name this is part of every completed fill. It puts the toggles of the
        // existing rows into one group.
        DebugGiveToggleGroup();
        // Raised last, so listeners find the rows, the scroll position and the map rank up to
        // date.
        _leaderBoardFilledEvent.Alive?.Invoke(leaderBoard);
    }

    public static bool IsPlayerInLeaderboard(LeaderBoard leaderBoard, string login) => leaderBoard.ContainsPlayer(login);

    public static void GetRectSizes(UiRect rect, out float width, out float height)
    {
        width = rect.Rect.Width;
        height = rect.Rect.Height;
    }

    /// <summary>Returns the amount of a currency in the rewards, or 0 if there is none.</summary>
    public static int GetRewardValue(List<Reward> list, Consumable type) => list.Find(reward => reward.Type == type)?.Value ?? 0;

    public void DebugGiveToggleGroup()
    {
        foreach (UIChampionshipRankField row in Rows)
            row.Toggle.Group = _scrollToggleGroup;
    }

    public void UselectAllRankFields()
    {
        foreach (UIChampionshipRankField row in Rows)
            row.Toggle.IsOn = false;
    }

    /// <summary>
    /// Nothing else removes the waiting sign if the panel is closed before the result arrives.
    /// </summary>
    protected override void OnDisable() => EndWaiting();

    protected override void OnDestroy()
    {
        // The grid may have been destroyed before this component.
        if (_content != null)
        {
            _content.InitCell -= OnCellInit;
            _content.DeInitCell -= OnCellDeInit;
        }
        Leaderboard = null;
        CurrentEvent = null;
        CurrentRace = null;
        _operationWaiting = null;
        _leaderBoardFilledEvent = default;
    }

    private static void AddEmptyPlayerInLeaderboard(LeaderBoard leaderBoard, string login)
    {
        RankField own = leaderBoard.CreateRow();
        own.Login = login;
        own.Nickname = NicknameManager.Instance.RetrieveOwnName();
        own.Value = NoResult;
        // Without a profile the country code is empty, not null.
        own.FlagCountryCode = GameManager.Instance.PlayerProfile?.FlagCountryCode ?? "";
        leaderBoard.RankFields.Add(own);
    }

    private void ShowRankOnMap(int rank)
    {
        if (global::Map.Map.Current is not { } map)
            return;
        // A race leaderboard looks for the icon of its race. A championship leaderboard, or a race
        // leaderboard without a current race, uses the icon of the event.
        MapInfo? place =
            CurrentRace is { } race && IsRace ? MapUtils.GetMapInfoRaceById(map, race.UniqueID)
            : CurrentEvent is { } contest ? MapUtils.GetMapInfoChampionshipById(map, contest.UniqueID)
            : null;
        // A negative rank is treated as 0, for which the formatter is asked to leave the text
        // empty.
        if (place?.DaridIcon is { TextRank: { } text } icon && icon != null)
            RankFieldHelpers.FormatRankWithTextSize(text, Math.Max(rank, 0), emptyIfRankZero: true);
    }

    /// <summary>
    /// The id is the cell's index in RankFields. Ids outside 0 to Count - 1 are ignored, as are
    /// cells without a rank row.
    /// </summary>
    private void OnCellInit(UiRect cell, int id)
    {
        if (
            cell.GetComponent<UIChampionshipRankField>() is not { } row
            || Leaderboard is not { } board
            || id < 0
            || id >= board.RankFields.Count
        )
            return;
        RankField shown = board.RankFields[id];
        if (IsRace)
        {
            // The player limit depends on the race id. A board that is not a LeaderBoardRace
            // passes 0 as the id.
            row.InitRaceUI(
                CurrentEvent,
                shown,
                id,
                this,
                _scrollToggleGroup,
                LeaderBoardManager.GetMaxPlayerCountFromRace((board as LeaderBoardRace)?.RaceId ?? 0)
            );
        }
        else
        {
            // Here the size is the board's own count. The last argument is true only for the
            // player's own row in a ranked event.
            row.InitChampionshipUI(
                CurrentEvent,
                shown,
                id,
                this,
                _scrollToggleGroup,
                board.Count,
                CurrentEvent is EventRanked && shown.IsPlayer
            );
        }
    }

    private void OnCellDeInit(UiRect cell, int id)
    {
        // Switched off when the cell is released, so that the selection does not pass to the next
        // player shown in it.
        if (cell.GetComponent<UIChampionshipRankField>() is { } row)
            row.Toggle.IsOn = false;
    }

    /// <summary>
    /// Called on clearing, filling and disabling, often with no waiter left. Resetting the field
    /// keeps the same waiter from being handed over twice.
    /// </summary>
    private void EndWaiting()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_operationWaiting);
        _operationWaiting = null;
    }
}
