using System.Globalization;
using Zorvik.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>A scrollable list of ranked players. Subclasses load the board and define the content of the rows.</summary>
public abstract class UILeaderboard : Component
{
    private const int None = -1;

    [Authored]
    internal ScrollRectList _scrollRect = null!;

    [Authored]
    internal UILeaderboardItem _leaderboardItemTemplate = null!;

    [Authored]
    internal Transform? _headerRoot;

    /// <summary>Whether to show how ranks have changed since the last board.</summary>
    [Authored]
    internal bool _showDeltaRanks;

    [Authored]
    internal SceneObject? _loadingWaiter;

    /// <summary>Position of the panel with details about a player.</summary>
    [Authored]
    internal UiRect? _playerInfoTransform;

    /// <summary>Parent of the rows, inside the content of the list.</summary>
    [Authored]
    internal UiRect? _itemsParentTransform;

    [Authored]
    internal SceneObject? _emptyLeaderboardGroup;

    /// <summary>Whether to scroll to the player's row when the board has been loaded. Otherwise the list starts at the top.</summary>
    [Authored]
    internal bool _centerPlayerAtInit;

    /// <summary>Rows that are added to the list in a single call, because each call updates all visible rows.</summary>
    private readonly List<ScrollRectItem.InitializationParameters> _rows = [];

    private bool _isLoadingLeaderboard;
    private bool _isLeaderboardLoaded;
    private UILeaderboardItem? _currentItem;
    private Listeners<Action> _loadingStartedEvent;
    private Listeners<Action<bool>> _loadingFinishedEvent;

    public event Action LoadingStarted
    {
        add => _loadingStartedEvent.Add(value);
        remove => _loadingStartedEvent.Remove(value);
    }

    /// <summary>Raised when loading ends. The argument is false after a failure. Some boards also use false if they are empty.</summary>
    public event Action<bool> LoadingFinished
    {
        add => _loadingFinishedEvent.Add(value);
        remove => _loadingFinishedEvent.Remove(value);
    }

    /// <summary>The row whose player panel was opened last. Null after a second press has closed the panel.</summary>
    public UILeaderboardItem? CurrentItem => _currentItem;
    public bool ShowDeltaRanks => _showDeltaRanks;
    public ScrollRectList ScrollRect => _scrollRect;
    public UiRect? PlayerInfoTransform => _playerInfoTransform;
    public UiRect? ItemsParentTransform => _itemsParentTransform;
    public bool IsLoadingLeaderboard => _isLoadingLeaderboard;
    public bool IsLeaderboardLoaded => _isLeaderboardLoaded;
    public UILeaderboardItem LeaderboardItemTemplate
    {
        get => _leaderboardItemTemplate;
        set => _leaderboardItemTemplate = value;
    }

    /// <summary>Index of the local player's row, or -1 if the player isn't on the board.</summary>
    public int PlayerIndex { get; set; } = None;

    public void InitializeLeaderboard()
    {
        if (_isLoadingLeaderboard)
            return;
        if (_loadingWaiter != null)
            _loadingWaiter.SetActive(true);
        ResetLeaderboard();
        _isLoadingLeaderboard = true;
        _loadingStartedEvent.Alive?.Invoke();
        LoadLeaderboard();
    }

    public void CenterLeaderboardToPlayer(bool useTween)
    {
        if (PlayerIndex < 0)
            Logger.LogWarning(GetType().FullName, "Could not find player in leaderboard.");
        else
            _scrollRect.GoToItem(PlayerIndex, useTween);
    }

    public void GoToTop(bool useTween) => _scrollRect.GoToItem(0, useTween);

    public void GoToMid(bool useTween) => _scrollRect.GoToItem(_scrollRect.ItemCount / 2, useTween);

    public virtual void ResetLeaderboard()
    {
        if (_scrollRect != null)
        {
            _scrollRect.ResetContent();
            ShowContent();
        }
        if (_emptyLeaderboardGroup != null)
            _emptyLeaderboardGroup.SetActive(false);
        _isLoadingLeaderboard = false;
        _isLeaderboardLoaded = false;
        PlayerIndex = None;
    }

    /// <summary>Replaces the column header by a copy of the given one. Returns the copy.</summary>
    public virtual UiRect? ReplaceHeader(UiRect? header)
    {
        if (header == null || _headerRoot == null)
            return null;
        for (int i = _headerRoot.ChildCount - 1; i >= 0; i--)
            Destroy(_headerRoot.GetChild(i).SceneObject);
        UiRect copy = Clone(header, _headerRoot);
        copy.Pivot = new Vector2(0.5f, 0.5f);
        copy.Set(Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero);
        return copy;
    }

    /// <summary>Called when loading starts. <see cref="OnLeaderboardReceived"/> must be called when it ends, also after a failure.</summary>
    protected abstract void LoadLeaderboard();

    /// <summary>Stores the current board for comparison with the next one.</summary>
    protected abstract void AddLeaderboardToContainer();
    protected abstract object? GetLeaderboardFromContainer();
    protected abstract bool IsLeaderboardEmpty();

    /// <summary>Calls <see cref="InitializeLeaderboardItem"/> or a similar method for each row.</summary>
    protected abstract void InitializeItems();

    protected virtual void FillLeaderboard()
    {
        _rows.Clear();
        InitializeItems();
        _scrollRect.AddContent(_rows, _itemsParentTransform);
        _rows.Clear();
        _isLeaderboardLoaded = true;
    }

    /// <summary>Adds a player's row and returns whether it's the local player's.</summary>
    protected virtual bool InitializeLeaderboardItem(
        RankField rankField,
        int rank,
        int itemIndex,
        bool showRankDelta,
        bool isNew,
        int rankDelta,
        bool showPoints,
        int tier
    )
    {
        AddRow(
            new UILeaderboardItem.LeaderboardInitParameters(
                itemIndex,
                NameRow(rank),
                _leaderboardItemTemplate.UiRect,
                OnItemClicked,
                rankField,
                rank,
                showRankDelta,
                isNew,
                rankDelta,
                showPoints,
                tier
            )
        );
        return TrySetPlayerRow(rankField, itemIndex);
    }

    protected static string NameRow(int rank) => $"PlayerRank{rank.ToString("d5", CultureInfo.InvariantCulture)}";

    /// <summary>Adds a row while the board is being filled.</summary>
    protected void AddRow(ScrollRectItem.InitializationParameters row) => _rows.Add(row);

    protected bool TrySetPlayerRow(RankField rankField, int itemIndex)
    {
        if (!rankField.IsPlayer)
            return false;
        PlayerIndex = itemIndex;
        return true;
    }

    protected virtual void DisplayPlayerInfoPanel(UILeaderboardItem item)
    {
        if (item.CurrentRankField is { } row && _playerInfoTransform != null)
        {
            PlayerInfoManager.TryGetInstance?.DisplayPlayerInfoPanel(
                new PlayerInfoParameters(
                    PlayerInfoPanelType.Regular,
                    row.Login,
                    row.SocialType,
                    _playerInfoTransform,
                    CurrentEvent: null,
                    CurrentRace: null,
                    CanViewCar: false,
                    HideOnOverflow: false
                )
            );
        }
    }

    protected virtual void OnLeaderboardReceived(bool isSuccess)
    {
        _isLoadingLeaderboard = false;
        if (_loadingWaiter != null)
            _loadingWaiter.SetActive(false);
        bool isFilled = isSuccess && !IsLeaderboardEmpty();
        if (_emptyLeaderboardGroup != null)
            _emptyLeaderboardGroup.SetActive(!isFilled);
        if (isFilled)
        {
            ShowContent();
            FillLeaderboard();
            if (_centerPlayerAtInit && PlayerIndex >= 0)
            {
                // A list that was just opened has no size before its layout is built.
                UiLayout.RebuildAllNow();
                CenterLeaderboardToPlayer(useTween: false);
            }
            else
                GoToTop(useTween: false);
            if (_showDeltaRanks)
                AddLeaderboardToContainer();
        }
        _loadingFinishedEvent.Alive?.Invoke(isSuccess);
    }

    /// <summary>Opens the panel with details about the row's player. A second press on the row closes the panel.</summary>
    protected void OnItemClicked(ScrollRectItem pressed)
    {
        if (pressed is not UILeaderboardItem item)
            return;
        if (PlayerInfoManager.TryGetInstance is { IsPlayerInfoPanelDisplayed: true } panel)
        {
            panel.HidePlayerInfoPanel();
            if (ReferenceEquals(item, _currentItem))
            {
                _currentItem = null;
                return;
            }
        }
        if (_playerInfoTransform != null)
        {
            if (_playerInfoTransform.GetComponent<UIFollower>() is { } follower)
                follower.Target = item.UiRect;
            else
                _playerInfoTransform.Position = item.Transform.Position;
        }
        DisplayPlayerInfoPanel(item);
        _currentItem = item;
    }

    protected override void OnDisable()
    {
        if (PlayerInfoManager.TryGetInstance is { IsPlayerInfoPanelDisplayed: true } panel)
            panel.HidePlayerInfoPanel();
    }

    protected override void OnDestroy()
    {
        _loadingStartedEvent = default;
        _loadingFinishedEvent = default;
        _currentItem = null;
        ResetLeaderboard();
    }

    private void ShowContent()
    {
        if (_scrollRect.Content != null)
            _scrollRect.Content.SceneObject.SetActive(true);
    }
}
