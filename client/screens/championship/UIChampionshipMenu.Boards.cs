using Map;
using Network;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Kivo.Leaderboards;

namespace Zorvik.UI;

// The leaderboard of a championship.
public sealed partial class UIChampionshipMenu
{
    private const int None = -1;

    /// <summary>Seconds until a failed request is repeated.</summary>
    private const float RetryDelay = 10f;

    [Authored]
    internal UIMapLeaderboard _panelLeaderboard = null!;

    /// <summary>Slides the board away when the rewards are shown.</summary>
    [Authored]
    internal RectTranslator _leaderboardSlide = null!;

    /// <summary>The board that was received but isn't shown yet.</summary>
    private LeaderBoard? _leaderBoard;
    private int _playerRank = None;

    /// <summary>Time at which a failed request is repeated.</summary>
    private double _nextRequestTime = double.PositiveInfinity;

    /// <summary>Whether to create the rows when the leaderboard has been received. Reset afterwards.</summary>
    public bool AllowFillLeaderboard { get; set; }
    public UIMapLeaderboard PanelLeaderboard => _panelLeaderboard;

    private RectTranslator BoardSlide => _leaderboardSlide;

    /// <summary>Fills the leaderboard when it has been received, and repeats failed requests. Called every frame.</summary>
    public void UpdateAll()
    {
        if (Clock.RealTime >= _nextRequestTime && _mapInfo is { } waiting && waiting != null)
            LoadEventBoardAsync(waiting);
        if (!AllowFillLeaderboard || _leaderBoard is not { } board || _mapInfo is not { } shown)
            return;
        AllowFillLeaderboard = false;
        _panelLeaderboard.FillLeaderboard(board, shown.UsedEvent, null);
        if (shown.IsPvP)
            _panelPvp.FillPvPRewardsUI(board, shown);
        _playerRank = board.PlayerRank;
        _leaderBoard = null;
    }

    public void SetLeaderboard(LeaderBoard? leaderBoard) => _leaderBoard = leaderBoard;

    public static int GetPlayerRank(LeaderBoard? leaderBoard) => Math.Max(leaderBoard?.PlayerRank ?? 0, 0);

    public void LoadEventBoardAsync(MapInfo champInfo)
    {
        _mapInfo = champInfo;
        _nextRequestTime = double.PositiveInfinity;
        LeaderBoardManager.TryGetInstance?.GetEventBoardAsync(
            champInfo.UniqueID,
            $"{GameManager.DunvikGameModes.TimeAttack}",
            new IBoardAsyncCallback(OnGetEventLeaderBoard, null, champInfo),
            LeaderBoardManager.GetEventBoardTypeFromEvent(champInfo.UniqueID)
        );
    }

    /// <summary>Handles the response, unless another championship has been opened.</summary>
    public void OnGetEventLeaderBoard(bool isSuccess, IBoard? board, IBoardAsyncCallback? callback, object? customData)
    {
        if (customData is not MapInfo championship || !ReferenceEquals(championship, _mapInfo))
            return;
        if (!isSuccess || board is not EventBoard received)
        {
            _nextRequestTime = Clock.RealTime + RetryDelay;
            return;
        }
        _leaderBoard = received.EventLeaderBoard;
        if (global::Map.Map.Current is { } map)
            map.CurrentEventBoard = received;
        if (championship.UsedEvent is EventPvP)
            FillRaceRanking(received);
    }

    /// <summary>Shows the player's ranks on the icons of the races.</summary>
    public void FillRaceRanking(EventBoard eventBoard)
    {
        foreach (MapInfo race in _mapInfo?.Childrens ?? [])
            if (race.DaridIcon is { TextRank: { } text } icon && icon != null)
            {
                RankFieldHelpers.FormatRankWithTextSize(
                    text,
                    GetPlayerRank(eventBoard.GetRaceLeaderBoard(race.UniqueID)),
                    emptyIfRankZero: true
                );
            }
    }

    private void StartBoard() => _panelLeaderboard.FirstInit(isRace: false, this, carPanel: null);

    private void ShowBoard(bool isShown)
    {
        _nextRequestTime = double.PositiveInfinity;
        _panelLeaderboard.SceneObject.SetActive(isShown);
        if (!isShown)
            return;
        _leaderBoard = null;
        _panelLeaderboard.ClearLeaderboard();
    }

    private void UnselectRows() => _panelLeaderboard.UselectAllRankFields();

    private void GiveToggleGroup() => _panelLeaderboard.DebugGiveToggleGroup();
}
