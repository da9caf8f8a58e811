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
        _rewardsText.Text = string.Join(
            "    ",
            _kinds
                .Select(each =>
                    (
                        each.Sign,
                        Sum: lists
                            .SelectMany(static list => list.Rewards)
                            .Where(reward => reward.Type == each.Kind)
                            .Sum(static reward => reward.Value)
                    )
                )
                .Where(static each => each.Sum > 0)
                .Select(static each => $"+{each.Sum} {each.Sign}")
        );
        if (
            GameManager.TryGetInstance?.CurrentGameMode is not IRaceMode { EventId: > 0 and var id }
            || MapElementCatalog.Current is not { } map
            || !map.ContainsEvent(id)
            || map.FindMapElementEvent(id) is not EventPvP
        )
            return;
        LeaderBoardManager.TryGetInstance?.GetGlobalRankingBoardAsync(
            [id],
            new RankingBoardAsyncCallback(
                (isSuccess, board, _, _) =>
                {
                    if (this == null || !isSuccess || board?.TryGetRank(id, out int rank) != true || rank < 1)
                        return;
                    _place.AddReplacementString("%%currentRanking%%", LocalizationTools.FormatOrdinal(rank));
                    _place.SceneObject.SetActive(true);
                }
            )
        );
    }
}
