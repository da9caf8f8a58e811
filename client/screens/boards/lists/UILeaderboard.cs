using System.Globalization;
using Zorvik.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>
/// Players in their order, however many there are. Each kind of board says where they come from and what a row shows; every load ends with
/// <see cref="OnLeaderboardReceived"/>.
/// </summary>
public abstract class UILeaderboard : Component
{
    private const int None = -1;

    [Authored] internal ScrollRectList _scrollRect = null!;
    [Authored] internal UILeaderboardItem _leaderboardItemTemplate = null!;
    [Authored(Optional = true)] internal Transform? _headerRoot;

    /// <summary>Keeps each board, to compare the next one with it.</summary>
    [Authored] internal bool _showDeltaRanks;
    [Authored(Optional = true)] internal SceneObject? _loadingWaiter;

    /// <summary>Where the panel about a player opens.</summary>
    [Authored(Optional = true)] internal UiRect? _playerInfoTransform;

    /// <summary>Receives the rows, within the list's content.</summary>
    [Authored(Optional = true)] internal UiRect? _itemsParentTransform;
    [Authored(Optional = true)] internal SceneObject? _emptyLeaderboardGroup;

    /// <summary>Opens at the player's row, else at the first.</summary>
    [Authored] internal bool _centerPlayerAtInit;

    /// <summary>Handed to the list together: each time it is told of rows, it looks which of them are in sight.</summary>
    private readonly List<ScrollRectItem.InitializationParameters> _rows = [];

    private bool _isLoadingLeaderboard, _isLeaderboardLoaded;
    private UILeaderboardItem? _currentItem;
    private Listeners<Action> _loadingStartedEvent;
    private Listeners<Action<bool>> _loadingFinishedEvent;

    public event Action LoadingStarted { add => _loadingStartedEvent.Add(value); remove => _loadingStartedEvent.Remove(value); }

    /// <summary>Told whether there was an answer, which may hold nobody.</summary>
    public event Action<bool> LoadingFinished { add => _loadingFinishedEvent.Add(value); remove => _loadingFinishedEvent.Remove(value); }

    /// <summary>About whom the panel is open.</summary>
    public UILeaderboardItem? CurrentItem => _currentItem;
    public bool ShowDeltaRanks => _showDeltaRanks;
    public ScrollRectList ScrollRect => _scrollRect;
    public UiRect? PlayerInfoTransform => _playerInfoTransform;
    public UiRect? ItemsParentTransform => _itemsParentTransform;
    public bool IsLoadingLeaderboard => _isLoadingLeaderboard;
    public bool IsLeaderboardLoaded => _isLeaderboardLoaded;
    public UILeaderboardItem LeaderboardItemTemplate { get => _leaderboardItemTemplate; set => _leaderboardItemTemplate = value; }

    /// <summary>The row of who plays here, from 0; -1 when he isn't on the board.</summary>
    public int PlayerIndex { get; set; } = None;

    public void InitializeLeaderboard()
    {
        if (_isLoadingLeaderboard) return;
        if (_loadingWaiter != null) _loadingWaiter.SetActive(true);
        ResetLeaderboard();
        _isLoadingLeaderboard = true;
        _loadingStartedEvent.Alive?.Invoke();
        LoadLeaderboard();
    }

    public void CenterLeaderboardToPlayer(bool useTween)
    {
        if (PlayerIndex < 0) Logger.LogWarning(GetType().FullName, "Could not find player in leaderboard.");
        else _scrollRect.GoToItem(PlayerIndex, useTween);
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
        if (_emptyLeaderboardGroup != null) _emptyLeaderboardGroup.SetActive(false);
        (_isLoadingLeaderboard, _isLeaderboardLoaded, PlayerIndex) = (false, false, None);
    }

    /// <summary>Answers the copy that stands over the columns now.</summary>
    public virtual UiRect? ReplaceHeader(UiRect? header)
    {
        if (header == null || _headerRoot == null) return null;
        for (int i = _headerRoot.ChildCount - 1; i >= 0; i--) Destroy(_headerRoot.GetChild(i).SceneObject);
        UiRect copy = Clone(header, _headerRoot);
        copy.Pivot = new Vector2(0.5f, 0.5f);
        copy.Set(Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero);
        return copy;
    }

    /// <summary>Asks for the board and then calls <see cref="OnLeaderboardReceived"/>, also when there is none.</summary>
    protected abstract void LoadLeaderboard();

    /// <summary>Keeps the board that is shown, for the next one to be compared with.</summary>
    protected abstract void AddLeaderboardToContainer();
    protected abstract object? GetLeaderboardFromContainer();
    protected abstract bool IsLeaderboardEmpty();

    /// <summary>Calls <see cref="InitializeLeaderboardItem"/>, or one like it, for each row.</summary>
    protected abstract void InitializeItems();

    protected virtual void FillLeaderboard()
    {
        _rows.Clear();
        InitializeItems();
        _scrollRect.AddContent(_rows, _itemsParentTransform);
        _rows.Clear();
        _isLeaderboardLoaded = true;
    }

    /// <summary>Answers whether it is the row of who plays here.</summary>
    protected virtual bool InitializeLeaderboardItem(
        RankField rankField, int rank, int itemIndex, bool showRankDelta, bool isNew, int rankDelta, bool showPoints, int tier)
    {
        AddRow(new UILeaderboardItem.LeaderboardInitParameters(itemIndex, NameRow(rank), _leaderboardItemTemplate.UiRect, OnItemClicked,
            rankField, rank, showRankDelta, isNew, rankDelta, showPoints, tier));
        return SetPlayerRow(rankField, itemIndex);
    }

    protected static string NameRow(int rank) => $"PlayerRank{rank.ToString("d5", CultureInfo.InvariantCulture)}";

    /// <summary>While the board is being filled.</summary>
    protected void AddRow(ScrollRectItem.InitializationParameters row) => _rows.Add(row);

    protected bool SetPlayerRow(RankField rankField, int itemIndex)
    {
        if (!rankField.IsPlayer) return false;
        PlayerIndex = itemIndex;
        return true;
    }

    protected virtual void DisplayPlayerInfoPanel(UILeaderboardItem item)
    {
        if (item.CurrentRankField is { } row && _playerInfoTransform != null)
            PlayerInfoManager.TryGetInstance?.DisplayPlayerInfoPanel(new PlayerInfoParameters(PlayerInfoPanelType.Regular, row.Login, row.SocialType,
                _playerInfoTransform, CurrentEvent: null, CurrentRace: null, CanViewCar: false, HideOnOverflow: false));
    }

    protected virtual void OnLeaderboardReceived(bool isSuccess)
    {
        _isLoadingLeaderboard = false;
        if (_loadingWaiter != null) _loadingWaiter.SetActive(false);
        bool isFilled = isSuccess && !IsLeaderboardEmpty();
        if (_emptyLeaderboardGroup != null) _emptyLeaderboardGroup.SetActive(!isFilled);
        if (isFilled)
        {
            ShowContent();
            FillLeaderboard();
            if (_centerPlayerAtInit && PlayerIndex >= 0)
            {
                // A list that has just been opened has no size yet, and no middle.
                UiLayout.RebuildAllNow();
                CenterLeaderboardToPlayer(useTween: false);
            }
            else GoToTop(useTween: false);
            if (_showDeltaRanks) AddLeaderboardToContainer();
        }
        _loadingFinishedEvent.Alive?.Invoke(isSuccess);
    }

    /// <summary>The panel about a player opens beside his row, and a second press closes it.</summary>
    protected void OnItemClicked(ScrollRectItem pressed)
    {
        if (pressed is not UILeaderboardItem item) return;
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
            if (_playerInfoTransform.GetComponent<UIFollower>() is { } follower) follower.Target = item.UiRect;
            else _playerInfoTransform.Position = item.Transform.Position;
        }
        DisplayPlayerInfoPanel(item);
        _currentItem = item;
    }

    protected override void OnDisable()
    {
        if (PlayerInfoManager.TryGetInstance is { IsPlayerInfoPanelDisplayed: true } panel) panel.HidePlayerInfoPanel();
    }

    protected override void OnDestroy()
    {
        (_loadingStartedEvent, _loadingFinishedEvent, _currentItem) = (default, default, null);
        ResetLeaderboard();
    }

    private void ShowContent()
    {
        if (_scrollRect.Content != null) _scrollRect.Content.SceneObject.SetActive(true);
    }
}
