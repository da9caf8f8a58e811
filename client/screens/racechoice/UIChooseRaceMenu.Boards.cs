using Map;
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

// Where the player stands among others, and what that brings him.
public sealed partial class UIChooseRaceMenu
{
    [Authored(Optional = true)] internal ButtonToggle? _buttonToggleReward;

    private LeaderBoard? _leaderBoard;

    /// <summary>The menu is there: rows may be made.</summary>
    public bool AllowFillLeaderboard { get; set; }

    public void UpdateAll()
    {
    }

    public void ClearLeaderboard() => _leaderBoard = null;
    public bool IsPanelRewardVisible() => false;

    public void HideRewardList()
    {
    }

    public void HidePlayerInfoPanel()
    {
        if (PlayerInfoManager.TryGetInstance is { IsPlayerInfoPanelDisplayed: true } players) players.HidePlayerInfoPanel();
    }

    private void StartBoards()
    {
    }

    private void ForgetBoards()
    {
    }

    private void ShowBoard(bool isShown)
    {
    }

    private void GiveToggleGroup()
    {
    }
}
