using Network;
using Zorvik.Common.Player;

namespace Zorvik.UI;

// Shows the points that the player would gain or lose if all current competitions ended now.
public sealed partial class LeagueSeasonPointsProgressBar
{
    /// <summary>Starts at the marker of the current points.</summary>
    [Authored]
    internal Image? _potentialPointsBar;

    [Authored]
    internal Label? _potentialPointsUpText;

    [Authored]
    internal Label? _potentialPointsDownText;

    /// <summary>An entry is null if its board couldn't be loaded.</summary>
    private List<EventBoardLeague?> _eventBoardList = [];
    private int _nbCurrentEvents;
    private double _potentialPoints;

    public void InitPotentialPoints()
    {
        // Use a new list, so that responses to previous requests are ignored.
        _potentialPoints = 0d;
        _eventBoardList = [];
        if (_potentialPointsUpText != null)
            _potentialPointsUpText.SceneObject.SetActive(false);
        if (_potentialPointsDownText != null)
            _potentialPointsDownText.SceneObject.SetActive(false);
        if (_leagueProfile is not { } profile)
            return;
        DateTime now = ZorvikTime.UtcNow;
        List<QuorEventProfile> running = profile.Events.FindAll(each => each.IsRegistered && each.StartDate <= now && now <= each.EndDate);
        _nbCurrentEvents = running.Count;
        foreach (QuorEventProfile each in running)
        {
            LeaderBoardManager.TryGetInstance?.GetEventBoardAsync(
                each.UniqueID,
                nameof(GameManager.DunvikGameModes.TimeAttack),
                new IBoardAsyncCallback(OnEventBoardReceived, null, _eventBoardList),
                IBoard.BoardType.EventLeague
            );
        }
    }

    public void DrawPotentialPoints()
    {
        float points = FormatHelper.FormatLeaguePoints(_potentialPoints);
        if (points != 0f)
        {
            Write(_potentialPointsUpText, $"+{points}", points > 0f);
            Write(_potentialPointsDownText, $"{points}", points < 0f);
        }
        if (_potentialPointsBar == null)
            return;
        (float down, float up) = GetLimits();
        _potentialPointsBar.SceneObject.SetActive(points != 0f && up != down);
        if (points == 0f || up == down)
            return;
        float length = FindPotentialLength(points / (up - down), _progressBar != null ? _progressBar.UiRect.Size.X : 0f);
        // If points are lost, the bar extends to the left.
        UiRect bar = _potentialPointsBar.UiRect;
        bar.Pivot = bar.Pivot with { X = length < 0f ? 1f : 0f };
        bar.SetSize(UiAxis.Horizontal, MathF.Abs(length));
    }

    private static void Write(Label? label, string text, bool isShown)
    {
        if (label == null)
            return;
        if (isShown)
            label.Text = text;
        label.SceneObject.SetActive(isShown);
    }

    /// <param name="change">Change of the points, as a fraction of the league's range of points.</param>
    /// <param name="width">Width of the progress bar.</param>
    private float FindPotentialLength(float change, float width)
    {
        float end = _pointRatio + change;
        float own = Maths.Clamp01(_pointRatio);
        if (end > 1f && !IsLastLeague)
            return width * (1f - own) + Math.Clamp(end - 1f, 0f, _deltaRatio) * ZoneWidth;
        if (end < 0f && !IsFirstLeague)
            return Math.Clamp(end, -_deltaRatio, 0f) * ZoneWidth - width * own;
        return width * (Maths.Clamp01(end) - _pointRatio);
    }

    private void OnEventBoardReceived(bool isSuccess, IBoard? eventBoard, IBoardAsyncCallback? callback, object? context)
    {
        if (!ReferenceEquals(context, _eventBoardList))
            return;
        var board = eventBoard as EventBoardLeague;
        if (board is null || !_eventBoardList.Contains(board))
            _eventBoardList.Add(board);
        if (isSuccess)
        {
            if (QuorPlayerProgressionHelper.FindProfile() is null)
                Logger.LogError(nameof(LeagueSeasonPointsProgressBar), "Player profile cast failed");
            else
                _potentialPoints += board?.GetEventRankFieldLeagueCompetition(LeaderBoard.GetPlayerLogin())?.DeltaPoints ?? 0d;
        }
        if (_eventBoardList.Count == _nbCurrentEvents)
            DrawPotentialPoints();
    }
}
