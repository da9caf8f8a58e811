using Network;
using Zorvik.Brenik.Catalogs.MapElement;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.UI;

// The leaderboard and rewards of the race.
public sealed partial class UIChooseRaceMenu
{
    /// <summary>Seconds until a failed request is repeated.</summary>
    private const float RetryDelay = 10f;

    [Authored]
    internal UIMapLeaderboard _panelLeaderboard = null!;

    [Authored]
    internal UIFriendLeaderboard? _friendLeaderboard;

    [Authored]
    internal ButtonToggle? _buttonToggleReward;

    /// <summary>Has a <see cref="UIPanelRewardList"/>.</summary>
    [Authored]
    internal SceneObject? _panelRewardListTemplate;

    [Authored]
    internal UiRect? _panelRewardListPosition;

    [Authored]
    internal SceneObject? _panelBackground;

    /// <summary>The fraction of the leaderboard that a fully tilted stick scrolls per frame.</summary>
    [Authored]
    internal float _scrollGamePadSensitivity = 0.01f;

    // In challenges the text replaces the buttons and the leaderboard.
    [Authored]
    internal Label? _versusModeText;

    [Authored]
    internal UiRect? _normalModeButtons;

    private bool _challengeMode;

    /// <summary>The board that was received but isn't shown yet.</summary>
    private LeaderBoard? _leaderBoard;
    private EventBoard? _eventBoard;
    private UIPanelRewardList? _panelRewardList;
    private bool _isloadingEventBoard;
    private bool _isBoardMissing;
    private float _nextRequestTime;
    private int _playerRank = None;

    /// <summary>Whether the leaderboard's rows may be created.</summary>
    public bool AllowFillLeaderboard { get; set; }
    public UIMapLeaderboard PanelLeaderBoard => _panelLeaderboard;
    public UIFriendLeaderboard? FriendLeaderboard => _friendLeaderboard.Alive;
    public float ScrollGamePadSensitivity => _scrollGamePadSensitivity;

    /// <summary>Fills the leaderboard as soon as it's available. Called every frame while the race is open.</summary>
    public void UpdateAll()
    {
        if (_panelLeaderboard.Leaderboard is null)
        {
            if (_leaderBoard is null)
                CheckLeaderboard();
            if (_leaderBoard is { } board && AllowFillLeaderboard && _panelLeaderboard.Content.IsActiveAndEnabled)
            {
                _panelLeaderboard.FillLeaderboard(board, _currentEvent, _currentRace);
                _playerRank = board.PlayerRank;
                _leaderBoard = null;
            }
        }
        UpdateTrackPreview();
    }

    public void CheckLeaderboard()
    {
        if (
            _isBoardMissing
            || _currentEvent?.AsEventPvP() is not { } pvp
            || _currentRace is not { } race
            || !EventHelpers.IsRegisteredToEvent(pvp)
        )
            return;
        _eventBoard ??= global::Map.Map.Current?.CurrentEventBoard is { } board && board.EventId == pvp.UniqueID ? board : null;
        if (_eventBoard is null)
        {
            RequestBoard(pvp.UniqueID);
            return;
        }
        _leaderBoard = _eventBoard.GetRaceLeaderBoard(race.UniqueID);
        if (_leaderBoard is { } found)
            _racePanel.OnLeaderBoardUpdated(found);
        else
        {
            // Log the error only once.
            _isBoardMissing = true;
            Log.Error($"can't find leaderboard for  :id {race.UniqueID}");
        }
    }

    public void ClearLeaderboard()
    {
        _leaderBoard = null;
        _panelLeaderboard.ClearLeaderboard();
    }

    public void SetLeaderboard(LeaderBoard? leaderBoard) => _leaderBoard = leaderBoard;

    public static float GetPlayerBestTime(LeaderBoard leaderBoard) =>
        leaderBoard.PlayerRank < 1 ? 0f : leaderBoard.RankFields[leaderBoard.PlayerRank - 1].Value;

    public void ShowRewardList()
    {
        if (_currentEvent is not { } shown || _panelRewardListTemplate == null || _panelRewardListPosition == null)
            return;
        if (_panelRewardList == null)
        {
            _panelRewardList = Clone(_panelRewardListTemplate!, _panelRewardListPosition).GetComponent<UIPanelRewardList>()!;
            _panelRewardList.FirstInit();
        }
        _panelRewardList!.SceneObject.SetActive(true);
        _panelRewardList.Init(shown, _playerRank);
        Show(_panelBackground, true);
    }

    public void HideRewardList()
    {
        if (_panelRewardList == null)
            return;
        Show(_panelRewardList, false);
        Show(_panelBackground, false);
        _buttonToggleReward?.ForceOff();
    }

    public bool IsPanelRewardVisible() => _panelRewardList is { } list && list != null && list.IsActiveAndEnabled;

    public void HidePlayerInfoPanel()
    {
        if (PlayerInfoManager.TryGetInstance is { IsPlayerInfoPanelDisplayed: true } players)
            players.HidePlayerInfoPanel();
        _panelLeaderboard.UselectAllRankFields();
    }

    /// <summary>Ends the challenge mode if it is active. Otherwise starts it if <paramref name="activate"/> is true.</summary>
    public void ActivateChallengeMode(bool activate)
    {
        if (activate && !_challengeMode)
            EnterChallengeMode();
        else if (_challengeMode)
            QuitChallengeMode();
    }

    public void EnterChallengeMode() => ShowVersus(true);

    public void QuitChallengeMode() => ShowVersus(false);

    private void ShowVersus(bool isShown)
    {
        _challengeMode = isShown;
        Show(_normalModeButtons, !isShown);
        Show(_versusModeText, isShown);
        ShowBoard(!isShown);
    }

    private void RequestBoard(int eventId)
    {
        if (_isloadingEventBoard || Clock.RealTime < _nextRequestTime || LeaderBoardManager.TryGetInstance is not { } boards)
            return;
        _isloadingEventBoard = true;
        _nextRequestTime = Clock.RealTime + RetryDelay;
        boards.GetEventBoardAsync(
            eventId,
            $"{GameManager.DunvikGameModes.TimeAttack}",
            new IBoardAsyncCallback(OnEventBoardReceived, null, eventId),
            LeaderBoardManager.GetEventBoardTypeFromEvent(eventId)
        );
    }

    /// <summary>Stores the received board, unless another event has been opened.</summary>
    private void OnEventBoardReceived(bool isSuccess, IBoard? board, IBoardAsyncCallback? nested, object? customData)
    {
        _isloadingEventBoard = false;
        if (isSuccess && board is EventBoard received && customData is int eventId && eventId == _currentEvent?.UniqueID)
            _eventBoard = received;
    }

    private void StartBoards()
    {
        _panelLeaderboard.FirstInit(isRace: true, this, _panelCarBase);
        _buttonToggleReward?.ValueChanged.AddListener(OnToggleReward);
    }

    private void OnToggleReward(bool isOn)
    {
        if (isOn)
        {
            ShowRewardList();
            HidePlayerInfoPanel();
        }
        else
            HideRewardList();
    }

    private void ClearBoards()
    {
        _eventBoard = null;
        _leaderBoard = null;
        _playerRank = None;
        _isBoardMissing = false;
        _nextRequestTime = 0f;
    }

    private void ShowBoard(bool isShown)
    {
        Show(_panelLeaderboard, isShown);
        Show(_layoutElementHelpBarHeight, !isShown);
    }

    /// <summary>Shows the friends' times if the player has all stars of the race.</summary>
    private void ShowFriends(Event championship, MapRace race)
    {
        if (FriendLeaderboard is not { } friends || !UIFriendLeaderboard.CanShow || FindPlayer()?.GetRemainingStars(race.UniqueID) != 0)
            return;
        Show(friends, true);
        friends.InitializeFriendLeaderboard(championship, race, _carSelectionBasePanel, _panelCarBase);
        Show(_layoutElementHelpBarHeight, false);
    }

    private void GiveToggleGroup() => _panelLeaderboard.DebugGiveToggleGroup();
}
