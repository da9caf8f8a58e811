/*
 * Fills a calendar tile with a competition's name, colour, images, the winner's rewards and the
 * player's result, and handles clicks on it. Init stores the profile and passes the dates to the
 * base class, because the time state that the later steps read depends on them. The result comes
 * last: InitializeLeagueInfos requests the leaderboard, and OnEventBoardReceived writes the answer
 * to the active or the finished infos. A copy of that leaderboard is kept in LeaderboardContainer
 * under ContainerKey, to be compared with the next one.
 */
using Map;
using MessageBoard;
using Network;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Kivo.Leaderboards;

namespace Zorvik.UI;

/// <summary>A competition in the calendar of a season, with the player's result. A click opens it, or shows why it isn't available.</summary>
public sealed partial class LeagueCompetitionTile : TimedTile
{
    [Authored]
    internal EventColorDatabase? _eventColorDatabase;

    [Authored]
    internal Label? _competitionNameText;

    /// <summary>Contains the winner's rewards, and scrolls through them if they don't all fit.</summary>
    [Authored]
    internal ContentScroller? _rewardContentScroller;

    [Authored]
    internal Label? _rewardTemplate;

    /// <summary>Covers the tile before and after the competition.</summary>
    [Authored]
    internal SceneObject? _inactiveCompetitionForeground;

    [Authored]
    internal SceneObject?[] _objectsToHideWhenInactive = [];

    /// <summary>Has the event's colour during the competition.</summary>
    [Authored]
    internal Image? _tileLiningImage;

    [Authored]
    internal PlayerInfos? _activePlayerInfos;

    [Authored]
    internal PlayerInfos? _finishedPlayerInfos;

    /// <summary>Whether to show how the player's rank has changed since the tile was last shown.</summary>
    [Authored]
    internal bool _showDeltaRank;

    /// <summary>Whether the texts on a long tile move with the current day, so that they stay visible.</summary>
    [Authored]
    internal bool _moveInfosWithCurrentTime;

    /// <summary>
    /// Tiles up to this length keep their texts in place. With 1, a one-day tile stays fixed and a
    /// two-day tile follows the time.
    /// </summary>
    [Authored]
    internal int _minDaysToFollowCurrentTime = 1;

    [Authored]
    internal LayoutGroupTransformFollower? _currentTimeFollower;

    [Authored]
    internal RectConstrainedUI? _constrainedInfosUI; // Stored; nothing reads it.

    private QuorEventProfile? _eventProfile;

    public QuorEventProfile? EventProfile => _eventProfile;
    public RectConstrainedUI? ConstrainedInfosUI => _constrainedInfosUI;

    // Key of the previous leaderboard, which is stored to show how the player's rank has changed.
    private string ContainerKey => $"{Name}{_eventProfile?.UniqueID}";

    /// <summary>
    /// Adds the event profile to the tile's start and length. Init recognises a competition by this
    /// type and leaves other parameters to the base class.
    /// </summary>
    public sealed class CompetitionTileParameters(float tileStart, float tileLength, QuorEventProfile eventProfile)
        : TileParameters(tileStart, tileLength)
    {
        private QuorEventProfile? _eventProfile = eventProfile;

        public QuorEventProfile? EventProfile
        {
            get => _eventProfile;
            set => _eventProfile = value;
        }

        public override void Destroy()
        {
            base.Destroy();
            _eventProfile = null;
        }
    }

    public override void Init(TileParameters tileParameters)
    {
        if (tileParameters is CompetitionTileParameters competition)
            Init(competition.TileStart, competition.TileLength, competition.EventProfile);
        else
            base.Init(tileParameters);
    }

    public void Init(float tileStart, float tileLength, QuorEventProfile? eventProfile)
    {
        // Without a profile the tile keeps what it showed before.
        if (eventProfile is null)
            return;
        _eventProfile = eventProfile;
        // Must precede CurrentTimeState, which depends on these dates. The end comes from the same
        // helper as the countdown in EventLeaguePanel, so that both agree on when the competition
        // is over.
        Init(tileStart, tileLength, eventProfile.StartDate, EventHelpers.GetDelayedEventRankedEndDate(eventProfile));
        TimeState state = CurrentTimeState;
        bool isActive = state == TimeState.Active;
        EventRanked? leagueEvent = FindEvent(eventProfile);
        if (_competitionNameText != null && leagueEvent is not null)
            _competitionNameText.Text = leagueEvent.Name;
        // Outside the competition the lining keeps the colour it has.
        if (isActive && _tileLiningImage != null && leagueEvent is not null && _eventColorDatabase is { } colors)
            _tileLiningImage.Color = colors.GetColorForEvent(leagueEvent);
        if (_inactiveCompetitionForeground != null)
            _inactiveCompetitionForeground.SetActive(!isActive);
        foreach (SceneObject? shown in _objectsToHideWhenInactive)
            if (shown != null)
                shown.SetActive(isActive);
        LoadSprites(leagueEvent, state);
        InitializeRewards(leagueEvent);
        InitializeLeagueInfos();
    }

    public override void SetTileSize(UiAxis axis, float size)
    {
        // The base class handles the new size first, so that FollowCurrentTime reads the rectangle
        // afterwards.
        base.SetTileSize(axis, size);
        if (_moveInfosWithCurrentTime)
            FollowCurrentTime(axis, size);
    }

    /// <summary>Bound to the tile.</summary>
    public void OnTileClicked()
    {
        if (_eventProfile is not { } own)
            return;
        // There are three cases. Before the start a dialog shows the time left; a running event
        // opens for everyone, and a finished one just for registered players. Others get a dialog
        // with the event's name.
        if (!HasBegun)
        {
            ShowDialog(
                "LEAGUE_EVENTNOTSTARTED",
                "%%time%%",
                MapUtils.GetRemainTimeString(ZorvikTime.UtcNow, StartDate, useSimpleTimeCode: false)
            );
        }
        else if (!IsFinished || own.IsRegistered)
        {
            LeagueManager.TryGetInstance?.GotoLeagueCompetition(own.UniqueID);
        }
        else
        {
            ShowDialog("LEAGUE_EVENTFINISHED", "%%championshipName%%", FindEvent(own)?.Name ?? "");
        }
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _eventProfile = null;
        UnloadSprites();
    }

    /// <summary>
    /// Null without a current catalog, for an id it lacks, and for an element that isn't an
    /// EventRanked.
    /// </summary>
    private static EventRanked? FindEvent(QuorEventProfile profile) =>
        MapElementCatalog.Current is { } map && map.ContainsEvent(profile.UniqueID)
            ? map.FindMapElementEvent(profile.UniqueID) as EventRanked
            : null;

    /// <summary>
    /// Replaces the reserved text in the dialog's body. Without a manager nothing is queued, and
    /// without a returned dialog nothing is replaced.
    /// </summary>
    private static void ShowDialog(string dialog, string reserved, string replacement) =>
        ConfirmDialogManager
            .TryGetInstance?.QueueDialog(
                dialog,
                callback: null,
                removeCloseButton: false,
                removeDefaultButton: false,
                shouldCloseMessageBoardAfterClick: true
            )
            ?.AddReplacementString(DialogTextPart.Body, reserved, replacement);

    private static QuorPlayerProfile? FindPlayer()
    {
        if (QuorPlayerProgressionHelper.FindProfile() is { } player)
            return player;
        Logger.LogError(nameof(LeagueCompetitionTile), "Player profile cast failed");
        return null;
    }

    private void FollowCurrentTime(UiAxis axis, float size)
    {
        // A short tile has no need to move its texts. As long as the minimum isn't negative, this
        // also keeps TileLength above zero for the division below.
        if (_currentTimeFollower == null || TileLength <= _minDaysToFollowCurrentTime)
            return;
        // The limits keep the texts on the tile: at its start before the competition, and at its
        // end afterwards.
        float days = Math.Clamp((float)(ZorvikTime.UtcNow - StartDate).TotalDays, 0f, TileLength);
        Vector2 place = RectTransform.Rect.Min;
        // Starts at the lower edge and adds the size of one day for each day passed. With a size
        // of 400, 4 days and 1.5 days passed, that is 100 * 1.5 = 150.
        place[(int)axis] += size / TileLength * days;
        _currentTimeFollower.FollowTarget(RectTransform.TransformPoint(new Vector3(place.X, place.Y, 0f)));
    }

    private void InitializeRewards(EventRanked? leagueEvent)
    {
        if (leagueEvent is null || _rewardContentScroller == null || _rewardTemplate == null)
            return;
        // Cleared before the player is looked up, so that a failed lookup leaves an empty list
        // rather than another event's rewards.
        _rewardContentScroller.Clear();
        if (FindPlayer() is not { } player)
            return;
        // Asks for the rewards of rank 1, using the player's current league level, so the same
        // event can show different rewards after a change of league.
        foreach (Reward reward in leagueEvent.GetFinalRewardsForRank(1, (float)player.MapProfile.LeagueProfile.LeagueLevel))
        {
            if (reward.Value <= 0)
                continue;
            Label text = Clone(_rewardTemplate);
            // Switched on explicitly, so that the template itself may be inactive.
            text.SceneObject.SetActive(true);
            text.Text = reward.GetRewardStringWithIcon();
            _rewardContentScroller.AddElement(text.UiRect);
        }
    }

    private void InitializeLeagueInfos()
    {
        // Both are reset, because the competition may have ended since the last Init and the
        // result then moves from one to the other.
        _activePlayerInfos?.Reset();
        _finishedPlayerInfos?.Reset();
        // Before the start, or without registration, there is no result to request, and both infos
        // stay hidden.
        if (HasBegun && _eventProfile is { IsRegistered: true } own)
        {
            LeaderBoardManager.TryGetInstance?.GetEventBoardAsync(
                own.UniqueID,
                nameof(GameManager.DunvikGameModes.TimeAttack),
                new IBoardAsyncCallback(OnEventBoardReceived, null, null),
                IBoard.BoardType.EventLeague
            );
        }
    }

    private void OnEventBoardReceived(bool isSuccess, IBoard? eventBoard, IBoardAsyncCallback? callback, object? customData)
    {
        // A failed request, another type of board or a missing player profile leaves the infos as
        // they were reset, and stores no copy.
        if (!isSuccess || eventBoard is not EventBoardLeague { EventLeaderBoard: { } board } league || FindPlayer() is null)
            return;
        RankFieldLeagueCompetition? own = league.GetEventRankFieldLeagueCompetition(LeaderBoard.GetPlayerLogin());
        int rank = board.PlayerRank;
        // Must be read before the new copy is stored under the same key below, or the ranking
        // would be compared with itself and the change would be 0.
        LeaderBoard? before =
            _showDeltaRank && own is { HasRank: true }
                ? LeaderboardContainer.Instance.EventBoardDictionary?.GetValueOrDefault(ContainerKey)
                : null;
        // The change is shown just if the player was already in the stored ranking. Going from
        // rank 12 to rank 9 gives 12 - 9 = 3, and positive means improved.
        bool isKnown = before is not null && before.ContainsPlayer(own!.Login);
        (IsFinished ? _finishedPlayerInfos : _activePlayerInfos)?.SetupInfos(own, rank, isKnown, isKnown ? before!.PlayerRank - rank : 0);
        // Store a copy, because the original will change.
        if (_showDeltaRank)
            LeaderboardContainer.Instance.AddEventBoard(board.Clone(), ContainerKey);
    }
}
