/*
 * Displays one race of an e-sports event together with the player's result in it. Init shows the
 * race as not driven and requests the event's leaderboard. When the answer arrives,
 * OnEventBoardReceived picks out this race and calls ShowPlayer again with the real values.
 * ShowPlayer derives the state from the rank and the time to beat, and shows the matching object.
 */
using Map;
using Network;
using SeasonalContent;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Kivo.Leaderboards;

namespace Zorvik.UI;

/// <summary>A race of an e-sports event, with the player's time and rank. Pressing it opens the race's menu.</summary>
public sealed class ESportsRaceItem : Component
{
    /// <summary>
    /// Marks a missing id or rank. It isn't positive, so ShowPlayer treats it as unranked.
    /// </summary>
    private const int None = -1;

    public enum PlayerRankState
    {
        Ranked = 0,
        Unranked = 1,

        /// <summary>The leaderboard is full: the player has to beat its slowest time.</summary>
        UnrankedWithTimeToBeat = 2,
        Count = 3,
    }

    [Authored]
    internal Image? _racePicture;

    [Authored]
    internal Button? _raceButton;

    [Authored]
    internal Label? _raceNameText;

    [Authored]
    internal Label? _playerTimeText;

    [Authored]
    internal Label? _noTimeText;

    [Authored]
    internal Label? _playerRankText;

    [Authored]
    internal Label? _timeToBeRankedText;

    /// <summary>One for each state.</summary>
    [Authored]
    internal SceneObject?[] _playerStateObjects = new SceneObject?[(int)PlayerRankState.Count];

    private int _eSportsEventId = None;
    /// <summary>
    /// Number of entries at which the leaderboard counts as full.
    /// </summary>
    private int _placeCount;

    public Button? RaceButton => _raceButton;
    public int RaceId { get; private set; } = None;

    public void Init(ESportsEventAgent agent, int eSportsEventId, int raceId, Sprite? picture)
    {
        _eSportsEventId = eSportsEventId;
        RaceId = raceId;
        // Without a description the limit is the largest integer, so the leaderboard doesn't count
        // as full and no time to beat appears.
        _placeCount = (agent.ContentDescription as ESportsEventDescription)?.LeaderBoardRankedCount ?? int.MaxValue;
        if (_racePicture != null && picture != null)
            _racePicture.Sprite = picture;
        if (_raceNameText != null && MapElementCatalog.Current?.FindMapElementRace(raceId) is { } race)
            _raceNameText.Text = MapElementCatalog.Current.FindTrack(race.TrackUID)?.Name ?? "";
        // Clears the values of an earlier race. This state also remains if the request fails or
        // the leaderboard lacks the race.
        ShowPlayer(time: 0f, rank: None, timeToBeat: 0f);
        LeaderBoardManager.TryGetInstance?.GetEventBoardAsync(
            eSportsEventId,
            nameof(GameManager.DunvikGameModes.TimeAttack),
            new IBoardAsyncCallback(OnEventBoardReceived, null, null),
            IBoard.BoardType.EventESports
        );
    }

    /// <summary>Bound to the race's button.</summary>
    public void LaunchRace() => UIMapHelper.ShowChooseRaceMenu(_eSportsEventId, RaceId, ownerContext: null);

    private void OnEventBoardReceived(bool isSuccess, IBoard? board, IBoardAsyncCallback? callback, object? customData)
    {
        // RaceId is read when the answer arrives, so it is the race of the latest Init.
        if (!isSuccess || board is not EventBoardESports contest || contest.GetRaceLeaderBoard(RaceId) is not { } race)
            return;
        // With 100 places and 100 entries, the time of the last entry has to be beaten. With 99
        // entries a place is free, so 0 is passed, which means no time to beat.
        ShowPlayer(
            contest.GetPlayerRaceRankField(RaceId)?.Value ?? 0f,
            race.PlayerRank,
            race.Count >= _placeCount ? race.RankFields[^1].Value : 0f
        );
    }

    private void ShowPlayer(float time, int rank, float timeToBeat)
    {
        // A rank wins over a time to beat: rank 5 gives Ranked even on a full leaderboard. Rank -1
        // gives UnrankedWithTimeToBeat with a time of 83.2, and Unranked with 0.
        PlayerRankState state =
            rank > 0 ? PlayerRankState.Ranked
            : timeToBeat > 0f ? PlayerRankState.UnrankedWithTimeToBeat
            : PlayerRankState.Unranked;
        // The index in the array is the numeric value of the state, so the order of the objects
        // must follow the enum.
        for (int i = 0; i < _playerStateObjects.Length; i++)
            if (_playerStateObjects[i] is { } shown && shown != null)
                shown.SetActive(i == (int)state);
        // A time of 0 means that the player has none, so exactly one of the two labels is shown if
        // both are set.
        if (_noTimeText != null)
            _noTimeText.SceneObject.SetActive(time <= 0f);
        if (_playerTimeText != null)
            _playerTimeText.SceneObject.SetActive(time > 0f);
        Write(_playerTimeText, time);
        Write(_timeToBeRankedText, timeToBeat);
        if (_playerRankText != null)
            _playerRankText.Text = $"{rank}";

        // Passes the label's own font size to the formatter, so the text is built for the label
        // that shows it.
        static void Write(Label? label, float seconds)
        {
            if (label != null)
                label.Text = RankFieldHelpers.FormatTime(seconds, useSpacingFirst: false, label.FontSize);
        }
    }
}
