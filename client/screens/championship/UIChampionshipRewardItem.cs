using Zorvik.Kivo.Leaderboards;

namespace Zorvik.UI;

/// <summary>The rewards for a rank or a range of ranks: final and daily ones.</summary>
public sealed class UIChampionshipRewardItem : Component
{
    [Authored]
    internal SceneObject _backgroundNormal = null!;

    [Authored]
    internal SceneObject _backgroundSelected = null!;

    [Authored]
    internal UiRect _panelMain = null!;

    [Authored]
    internal Label _textRank = null!;

    [Authored]
    internal UIRewardItem _panelFinalRewards = null!;

    [Authored]
    internal UIRewardItem _panelDailyRewards = null!;

    [Authored]
    internal SceneObject? _marginRight;

    /// <summary>Whether the row's height depends on the number of rewards.</summary>
    [Authored]
    internal bool _autoUpdateCapacity;

    [Authored]
    internal float _rewardHeight = 50f;

    [Authored]
    internal float _rewardVerticalPadding = 50f;

    [Authored]
    internal float _minimumHeigth = 140f;

    /// <param name="lastRank">First rank of the range.</param>
    /// <param name="curRank">Last rank of the range.</param>
    /// <param name="finalrewards">null if there are none.</param>
    public void SetRewards(int lastRank, int curRank, List<Reward>? finalrewards, List<Reward>? dailyrewards, bool onlyFinal)
    {
        _textRank.Text = Format(lastRank);
        if (curRank != lastRank)
            _textRank.Text += $" - {Format(curRank)}";
        Fill(_panelFinalRewards, finalrewards);
        Fill(_panelDailyRewards, dailyrewards);
        _marginRight?.SetActive(!onlyFinal);
        _panelDailyRewards.SceneObject.SetActive(!onlyFinal);
        UpdateCapacityUI();

        string Format(int rank) => RankFieldHelpers.GetRankWithTextSize(_textRank, rank, emptyIfRankZero: false);
    }

    public void Clear()
    {
        _textRank.Text = "";
        Fill(_panelFinalRewards, null);
        Fill(_panelDailyRewards, null);
        UpdateCapacityUI();
    }

    public float GetPanelHeight(int nbRewards) => MathF.Max(_minimumHeigth, _rewardVerticalPadding + nbRewards * _rewardHeight);

    public void SetSelected(bool enable)
    {
        _backgroundSelected.SetActive(enable);
        _backgroundNormal.SetActive(!enable);
    }

    /// <summary>Shows the rewards. null is shown as an empty list, because clearing the panel wouldn't reset its reward count.</summary>
    private static void Fill(UIRewardItem panel, List<Reward>? rewards) => panel.SetRewardList(rewards ?? []);

    private void UpdateCapacityUI()
    {
        if (!_autoUpdateCapacity)
            return;
        int most = Math.Max(_panelFinalRewards.GetRewardCount(), _panelDailyRewards.GetRewardCount());
        _panelMain.SizeDelta = new Vector2(_panelMain.SizeDelta.X, GetPanelHeight(most));
    }
}
