/*
 * Listens to CareerRuns while it is enabled and turns each batch of rewards into one line of text.
 * If the current race belongs to an EventPvP on the map, OnPaid also requests the ranking, and the
 * callback passes the answer to ShowRank. The rank therefore has its own path and can appear later
 * than the rewards, or not at all if the request fails.
 */
using Network;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Catalogs;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Race.UI;

/// <summary>Shows the rewards of a world map race as soon as the services have sent them. In a competition, also shows the player's rank.</summary>
public sealed class RunRewardsPanel : Component
{
    private static readonly (Consumable Kind, string Sign)[] _kinds =
    [
        (Consumable.ResourcePoint, TextIcon.RESOURCE_POINTS),
        (Consumable.KivoTicket, TextIcon.KIVO_TICKETS),
        (Consumable.XP, "XP"),
    ];

    [Authored]
    internal Label _rewardsText = null!;

    [Authored]
    internal LocalizedRichText _place = null!;

    public void Clear()
    {
        _rewardsText.Text = "";
        _place.SceneObject.SetActive(false);
    }

    protected override void OnEnable()
    {
        Clear();
        if (CareerRuns.TryGetInstance is { } runs)
            runs.RewardsReceived += OnPaid;
    }

    protected override void OnDisable()
    {
        if (CareerRuns.TryGetInstance is { } runs)
            runs.RewardsReceived -= OnPaid;
    }

    private void OnPaid(List<RewardListRace> lists)
    {
        List<string> texts = [];
        foreach ((Consumable kind, string sign) in _kinds)
        {
            // Adds up one kind over all lists, and kinds without a positive sum are left out. Two
            // lists with 100 and 50 XP and no other rewards give only "+150 XP".
            int sum = lists.SelectMany(static list => list.Rewards).Where(reward => reward.Type == kind).Sum(static reward => reward.Value);
            if (sum > 0)
                texts.Add($"+{sum} {sign}");
        }
        _rewardsText.Text = string.Join("    ", texts);
        if (
            GameManager.TryGetInstance?.CurrentGameMode is not IRaceMode { EventId: > 0 and var id }
            || MapElementCatalog.Current is not { } map
            || !map.ContainsEvent(id)
            || map.FindMapElementEvent(id) is not EventPvP
        )
            return;
        LeaderBoardManager.TryGetInstance?.GetGlobalRankingBoardAsync(
            [id],
            new RankingBoardAsyncCallback((isSuccess, board, _, _) => ShowRank(id, isSuccess ? board : null))
        );
    }

    private void ShowRank(int eventId, RankingBoard? board)
    {
        // The answer can arrive after the panel has been destroyed, which the first test catches.
        // A failed request passes a null board, for which the comparison with true ends the method
        // before rank is read.
        if (this == null || board?.TryGetRank(eventId, out int rank) != true || rank < 1)
            return;
        _place.AddReplacementString("%%currentRanking%%", LocalizationTools.FormatOrdinal(rank));
        _place.SceneObject.SetActive(true);
    }
}
