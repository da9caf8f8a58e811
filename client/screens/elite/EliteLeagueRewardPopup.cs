using System.Globalization;
using Purchase;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Rewards;
using Zorvik.Kivo.Tools;
using Zorvik.Network;
using Zorvik.UI;
using static Zorvik.Kivo.Player.KivoPlayerRanking;

namespace Zorvik.Kivo.Elite.UI;

/// <summary>A season of the elite league is over: how the player stood, what he gets for it, and where everybody begins the next one.</summary>
public sealed class EliteLeagueRewardPopup : PopupWidget
{
    // One after the other.
    [Authored] internal SceneObject _resultPanel = null!, _rewardPanel = null!, _resetPanel = null!;

    /// <summary>Holds "%%tier%%", "%%rank%%" and "%%cups%%".</summary>
    [Authored] internal LocalizedRichText _result = null!;
    [Authored] internal Button _collectButton = null!;
    [Authored] internal Label _rewards = null!;

    /// <summary>What a season in a tier brings.</summary>
    [Authored] internal SceneObject _detailsPanel = null!;
    [Authored] internal Label _detailsTier = null!, _details = null!;

    private Listeners<Action> _onClose;
    private string _partitionCode = "";

    public event Action OnClose { add => _onClose.Add(value); remove => _onClose.Remove(value); }

    /// <param name="partitionCode">The season's name.</param>
    public void OpenEliteResultPanel(string partitionCode, EliteSeasonResult result)
    {
        _partitionCode = partitionCode;
        _result.AddReplacementString("%%tier%%", KivoEliteLeaguesTools.GetEliteIcon(result.Tier, isTinted: false));
        // Who never raced in it has no place.
        _result.AddReplacementString("%%rank%%", result.Rank > 0 ? result.Rank.ToString(CultureInfo.InvariantCulture) : "–");
        _result.AddReplacementString("%%cups%%", $"{result.CupsPoints.ToString(CultureInfo.InvariantCulture)} {TextIcon.CUPS_POINTS}");
        _collectButton.Interactable = true;
        Open(_resultPanel);
    }

    /// <param name="tier">Of the elite league.</param>
    /// <param name="tierIndex">Only the tier counts.</param>
    public void OpenRewardDetailsPanel(int tier, int tierIndex)
    {
        if (KivoEliteLeaguesTools.GetRewardsForLeague(tier) is not { } pack) return;
        _detailsTier.Text = KivoEliteLeaguesTools.GetEliteIcon(tier, isTinted: false);
        (int Amount, string Sign)[] amounts =
        [
            (pack.KivoCredits, FormatHelper.GetConsumableIcon(Consumable.KivoTicket)), (pack.ResourcePoints, FormatHelper.GetConsumableIcon(Consumable.ResourcePoint)),
            (pack.MaxPartCount, TextIcon.PARTS),
        ];
        _details.Text = string.Join("    ", amounts.Where(static each => each.Amount > 0).Select(static each => $"{each.Amount.ToString("N0", CultureInfo.CurrentCulture)} {each.Sign}"));
        Open(_detailsPanel);
    }

    public void OpenRewardDetailsPanelByLeagueIndex(int leagueIndex) => OpenRewardDetailsPanel(leagueIndex, leagueIndex);

    // Bound to the buttons.

    public void OnCollectButton()
    {
        if (KivoPlayerProfile.Current is not { } player) return;
        _collectButton.Interactable = false;
        GSManager.Instance.AddRequest(new GSConsumeEliteSeasonRewardRequest(player, _partitionCode, OnConsumeReward));
    }

    public void OpenResetPanel() => Open(_resetPanel);

    public void Close()
    {
        Hide();
        _onClose.Alive?.Invoke();
    }

    /// <summary>A reward that wasn't collected waits.</summary>
    public override void OnBack()
    {
        if (_rewardPanel.ActiveSelf) OpenResetPanel();
        else Close();
    }

    private void OnConsumeReward(bool succeeded, ConsumablesDictionary? consumables, List<RewardList>? rewardLists)
    {
        if (_modalPanel == null || !_modalPanel.ActiveSelf) return;
        _collectButton.Interactable = true;
        if (!succeeded) return;
        int parts = rewardLists?.Sum(static list => list.Items.Count) ?? 0;
        IEnumerable<string> amounts = (consumables ?? []).Select(static each => $"{each.Value.ToString("N0", CultureInfo.CurrentCulture)} {FormatHelper.GetConsumableIcon(each.Key)}");
        _rewards.Text = string.Join("    ", parts > 0 ? amounts.Append($"{parts} {TextIcon.PARTS}") : amounts);
        Open(_rewardPanel);
        // Whatever isn't money covers it for a while.
        RewardsHelper.DisplayRewardsFromRewardFeedbackManager(rewardLists ?? []);
    }

    private void Open(SceneObject panel)
    {
        foreach (SceneObject each in (ReadOnlySpan<SceneObject>)[_resultPanel, _rewardPanel, _resetPanel, _detailsPanel]) each.SetActive(ReferenceEquals(each, panel));
        Show();
        RefreshSelection();
    }
}
