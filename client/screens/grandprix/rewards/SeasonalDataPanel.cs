using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>Shows the leaderboards and rewards of a season or one of its grands prix, tier by tier.</summary>
public sealed class SeasonalDataPanel : PopupWidget
{
    /// <summary>Selects the players ranked around the local player instead of a tier.</summary>
    private const int MY_RANK_TIER = -1;

    private const int GOLD_TIER_SEASON = 0;
    private const int GOLD_TIER_GPEVENT = 3;

    [Authored]
    internal Image _headerTitleImage = null!;

    [Authored]
    internal Label _headerTitleText = null!;

    [Authored]
    internal Label _headerSubtitleText = null!;

    [Authored]
    internal SwapableColorButton _myRankButton = null!;

    [Authored]
    internal SwapableColorButton _topRanksButton = null!;

    [Authored]
    internal SwapableColorButton _rewardsButton = null!;

    [Authored]
    internal RankTabWidget _rankTabWidget = null!;

    [Authored]
    internal GPEventTierView _rewardContent = null!;

    [Authored]
    internal SceneObject _leaderboardContent = null!;

    [Authored]
    internal LeaderboardUIPanel _leaderboardPanel = null!;

    [Authored]
    internal LeaderboardUIElements _seasonLeaderboardElements = new();

    [Authored]
    internal LeaderboardUIElements _eventLeaderboardElements = new();

    private readonly Dictionary<int, KivoLeaderboardGPEvent> _eventLeaderboardByTier = [];
    private Dictionary<int, IRewardWithCondition> _rewardsByTier = [];
    private GPEventSeasonDescription? _seasonDescription;
    private GPEventDescription? _eventDescription;
    private int _poolId;

    /// <summary>Id of the latest request. Responses to earlier ones are ignored.</summary>
    private int _requestId;

    /// <summary>The row template and header for one type of leaderboard.</summary>
    [Storable]
    public sealed class LeaderboardUIElements
    {
        [Authored]
        internal UILeaderboardItem? item;

        [Authored]
        internal UiRect? header;
    }

    private int BestTier => _eventDescription is null ? GOLD_TIER_SEASON : GOLD_TIER_GPEVENT;

    public void ShowCurrentSeasonRewards(KivoEventAgent? agent, int poolId, int tierToDisplay)
    {
        if (Open(agent?.ContentDescription as GPEventSeasonDescription, null, poolId, "reward"))
            ShowRewardContent(tierToDisplay);
    }

    public void ShowCurrentSeasonLeaderboard(KivoEventAgent? agent, int poolId, int tierToDisplay)
    {
        if (Open(agent?.ContentDescription as GPEventSeasonDescription, null, poolId, "leaderboard"))
            ShowLeaderboardContent(tierToDisplay);
    }

    public void ShowGPEventRewards(GPEventDescription eventDescription, int tierToDisplay = GOLD_TIER_GPEVENT)
    {
        GPEventSeasonDescription? season = GPEventManager.TryGetInstance?.FindSeason(eventDescription);
        if (Open(season, eventDescription, season is null ? 0 : GPEventHelper.GetLeaguePool(season), "reward"))
            ShowRewardContent(tierToDisplay);
    }

    /// <param name="tierToDisplay">A negative value shows the players ranked around the local player.</param>
    public void ShowCurrentGPEventLeaderboard(GPEventDescription eventDescription, int tierToDisplay = GOLD_TIER_GPEVENT)
    {
        GPEventSeasonDescription? season = GPEventManager.TryGetInstance?.FindSeason(eventDescription);
        if (Open(season, eventDescription, season is null ? 0 : GPEventHelper.GetLeaguePool(season), "leaderboard"))
            ShowLeaderboardContent(tierToDisplay);
    }

    /// <summary>Selects the tab of a reward tier. A negative number selects the best tier.</summary>
    public void SelectRewardTier(int tier) => _rankTabWidget.SelectRankId(tier < 0 ? BestTier : tier, silentSelect: false);

    /// <summary>Not used. Should select the tab of a grand prix's qualification or race, but the panel has no such tabs.</summary>
    public void SelectRewardSeries(GPEventSerieType seriesType) =>
        _rankTabWidget.SelectRank(seriesType == GPEventSerieType.Race ? GOLD_TIER_GPEVENT + 1 : GOLD_TIER_GPEVENT, silentSelect: false);

    // Bound to the buttons.

    public void Close()
    {
        _requestId++;
        Hide();
    }

    public void OnMyRankButtonPressed() => Switch(() => ShowLeaderboardContent(MY_RANK_TIER));

    public void OnTopRanksButtonPressed() => Switch(() => ShowLeaderboardContent(BestTier));

    public void OnRewardsButtonPressed() =>
        Switch(() => ShowRewardContent(_eventDescription is null ? _rankTabWidget.CurrentRank : BestTier));

    public override void OnBack() => Close();

    /// <summary>Shows another part of the panel. Ignored while a tier is being selected.</summary>
    private void Switch(Action show)
    {
        if (_seasonDescription is not null && !_rankTabWidget.IsCurrentlySelectingTab)
            show();
    }

    /// <summary>Opens the panel for a season or a grand prix. Returns false if there is no season.</summary>
    private bool Open(GPEventSeasonDescription? season, GPEventDescription? eventDescription, int poolId, string what)
    {
        if (season is null)
        {
            Logger.LogError(nameof(SeasonalDataPanel), $"Season Description undefined, unable to show {what} data");
            return false;
        }
        _seasonDescription = season;
        _eventDescription = eventDescription;
        _poolId = poolId;
        _eventLeaderboardByTier.Clear();
        if (!IsOpen)
            Show();
        LoadSeasonUI(season, eventDescription);
        IEnumerable<IRewardWithCondition> tiers = season.GPEventRewardsWithCondition;
        if (eventDescription is not null)
        {
            IEnumerable<int> bestFirst = Enumerable.Range(1, GOLD_TIER_GPEVENT).Reverse();
            tiers = bestFirst.Select(tier => eventDescription.GetEventReward(tier, poolId)).OfType<IRewardWithCondition>();
        }
        _rewardsByTier = tiers.ToDictionary(static tier => tier.Tier);
        // Players who haven't joined a grand prix aren't in any of its leagues, so they have no leaderboard.
        bool isRanked =
            eventDescription is null || GPEventManager.TryGetInstance?.GetCurrentGPEventProfile(eventDescription.UniqueID) is not null;
        _myRankButton.SceneObject.SetActive(isRanked);
        _topRanksButton.SceneObject.SetActive(isRanked);
        _rewardsButton.SceneObject.SetActive(eventDescription is not null || season.HasRewards);
        if (_rewardsByTier.Count == 0)
        {
            Logger.LogWarning(
                nameof(SeasonalDataPanel),
                $"No rewards in SeasonDescription GPEventRewardsWithCondition{season.LocalizedName}"
            );
        }
        return true;
    }

    private void LoadSeasonUI(GPEventSeasonDescription season, GPEventDescription? eventDescription)
    {
        GPEventManager.TryGetInstance?.SeasonUIResourcesManager.SetSeasonTitleSprite(season, _headerTitleImage);
        if (eventDescription is null)
            SetHeaderTexts(season.LocalizedName, "");
        else
            SetHeaderTexts(eventDescription.LocalizedName, season.LocalizedName);
    }

    private void SetHeaderTexts(string title, string subtitle)
    {
        _headerTitleText.Text = title;
        _headerSubtitleText.Text = subtitle;
    }

    private void ShowContent(SwapableColorButton chosen, bool isLeaderboard, Action<int> onTier)
    {
        _requestId++;
        SelectHeaderButton(chosen);
        _rewardContent.SceneObject.SetActive(!isLeaderboard);
        _leaderboardContent.SetActive(isLeaderboard);
        // The tabs of a leaderboard are shown when it's loaded.
        _rankTabWidget.SceneObject.SetActive(!isLeaderboard);
        _rankTabWidget.ShowTiers(_rewardsByTier.Values, onTier);
    }

    private void SelectHeaderButton(SwapableColorButton chosen)
    {
        ReadOnlySpan<SwapableColorButton> headerButtons = [_myRankButton, _topRanksButton, _rewardsButton];
        foreach (SwapableColorButton button in headerButtons)
            button.Selected(ReferenceEquals(button, chosen));
    }

    private void ShowRewardContent(int tierToDisplay)
    {
        ShowContent(_rewardsButton, isLeaderboard: false, OnRewardTierTabChanged);
        SelectRewardTier(tierToDisplay);
    }

    private void OnRewardTierTabChanged(int tier)
    {
        if (_rewardsByTier.TryGetValue(tier, out IRewardWithCondition? reward))
            _rewardContent.Show(_seasonDescription!, _eventDescription, reward, _poolId);
        else
            Logger.LogWarning(nameof(SeasonalDataPanel), $"No item with ID {tier}");
    }

    private void ShowLeaderboardContent(int tierToDisplay)
    {
        Action<int> onTier = _eventDescription is null ? OnLeaderboardSeasonTierSelected : OnLeaderboardEventTierSelected;
        ShowContent(tierToDisplay < 0 ? _myRankButton : _topRanksButton, isLeaderboard: true, onTier);
        LeaderboardUIElements look = _eventDescription is null ? _seasonLeaderboardElements : _eventLeaderboardElements;
        if (look.item != null)
            _leaderboardPanel.SetItemModel(look.item!);
        _leaderboardPanel.ReplaceHeader(look.header);
        if (tierToDisplay < 0)
            onTier(MY_RANK_TIER);
        else
            _rankTabWidget.SelectRankId(tierToDisplay, silentSelect: false);
    }

    /// <summary>Prepares the leaderboard and returns the id of the next request.</summary>
    private int InitLeaderboardContent(int tier)
    {
        SelectHeaderButton(tier < 0 ? _myRankButton : _topRanksButton);
        _leaderboardPanel.ResetLeaderboard();
        _leaderboardPanel.Tier = tier;
        _leaderboardPanel.InitializeLeaderboard();
        return ++_requestId;
    }

    private void OnLeaderboardSeasonTierSelected(int tier)
    {
        int requestId = InitLeaderboardContent(tier);
        GPEventSeasonDescription season = _seasonDescription!;
        if (tier < 0)
        {
            GSManager.Instance.AddRequest(new GSGetSeasonRankRequest(season.UniqueID, (_, board) => ShowBoard(requestId, season, board)));
        }
        else
        {
            GSManager.Instance.AddRequest(
                new GSGetSeasonLeaderboardRequest(season.UniqueID, tier, (_, board) => ShowBoard(requestId, season, board))
            );
        }
    }

    /// <summary>Shows the leaderboard of a tier. One request returns the boards of all tiers.</summary>
    private void OnLeaderboardEventTierSelected(int tier)
    {
        int requestId = InitLeaderboardContent(tier);
        GPEventDescription grandPrix = _eventDescription!;
        if (_eventLeaderboardByTier.Count > 0)
        {
            ShowBoard(requestId, grandPrix, _eventLeaderboardByTier.GetValueOrDefault(tier));
            return;
        }
        int league = GPEventManager.TryGetInstance?.GetCurrentGPEventProfile(grandPrix.UniqueID)?.LeagueTier
            ?? KivoPlayerProfile.Current?.Ranking.LeagueTier
            ?? 0;
        GSManager.Instance.AddRequest(
            new GSGetEventLeaderboardRequest(
                _seasonDescription!.UniqueID,
                grandPrix.UniqueID,
                (_, boards) => OnGetEventLeaderboard(requestId, grandPrix, boards ?? [], tier),
                league
            )
        );
    }

    private void OnGetEventLeaderboard(
        int requestId,
        GPEventDescription grandPrix,
        IEnumerable<KivoLeaderboardGPEvent> boards,
        int tierToDisplay
    )
    {
        if (requestId != _requestId)
            return;
        foreach (KivoLeaderboardGPEvent board in boards)
            _eventLeaderboardByTier[board.Tier] = board;
        // If the selected tier has no players yet, show the next lower tier with players.
        int best = FindTierWithPlayers(tierToDisplay);
        if (best != tierToDisplay && best >= 0)
            _rankTabWidget.SelectRankId(best, silentSelect: false);
        else
            ShowBoard(requestId, grandPrix, _eventLeaderboardByTier.GetValueOrDefault(tierToDisplay));
    }

    /// <summary>Returns the highest tier with players up to <paramref name="highest"/>, or -1.</summary>
    private int FindTierWithPlayers(int highest)
    {
        int best = -1;
        foreach (KivoLeaderboardGPEvent board in _eventLeaderboardByTier.Values)
            if (board.RankFields.Count > 0 && board.Tier <= highest)
                best = Math.Max(best, board.Tier);
        return best;
    }

    /// <summary>Shows a leaderboard, or a message if there is none.</summary>
    private void ShowBoard(int requestId, IKivoEventDescription content, ISeriesLeaderBoard? board)
    {
        if (requestId != _requestId || this == null)
            return;
        _rankTabWidget.SceneObject.SetActive(true);
        _leaderboardPanel.LoadLeaderboardFinished(content, board);
    }
}
