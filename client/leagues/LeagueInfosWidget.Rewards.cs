/*
 * Collects a reward on the player's league path. ConsumeReward sends the request, and OnConsumed
 * handles the answer: a failure gives the reward back to the path, a success applies the rewards
 * to the local profile and shows them. Afterwards the player is fetched again, so that the profile
 * matches the services.
 */
using Purchase;
using System.Globalization;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.UI;
using Zorvik.Network;

namespace Zorvik.Kivo.MainMenu.UI;

// What the player collects on his way.
public sealed partial class LeagueInfosWidget
{
    /// <param name="rewardIndex">Its place in the catalog's list.</param>
    public void ConsumeReward(int rewardIndex)
    {
        Logger.Log(nameof(LeagueInfosWidget), $"Try to consume reward at index: {rewardIndex}");
        // Without a player or a backend no request is sent, but the same failure path runs, so the
        // reward is still given back.
        if (KivoPlayerProfile.Current is { } player && GSManager.TryGetInstance is { } backend)
            backend.AddRequest(new GSConsumeLeagueProgressionRewardsRequest(player, rewardIndex, (success, _, rewards) => OnConsumed(rewardIndex, success, rewards)));
        else OnConsumed(rewardIndex, success: false, null);
    }

    private void OnConsumed(int rewardIndex, bool success, List<RewardList>? rewardLists)
    {
        if (!success)
        {
            Logger.LogWarning(nameof(LeagueInfosWidget), "Unable to collect rewards");
            // The answer comes later, when the widget may be gone, so the path is touched only if
            // the widget still counts as present.
            if (this != null) _leaguePath.GiveBack(rewardIndex);
            return;
        }
        // The services have paid. The counters run, and then the fetched player takes their place.
        if (KivoPlayerProfile.Current is { } player) rewardLists?.ForEach(list => list.ApplyRewardsToProfile(player, silent: false));
        // With a manager the player is fetched by the callback of the display; without one it is
        // fetched at once.
        if (KivoRewardFeedbackManager.TryGetInstance is { } reveal)
        {
            Reveal(reveal, rewardLists ?? []);
            reveal.DisplayAllRewards(() => FetchPlayer(OnPlayerProfileUpdated), displayEquipButton: false);
        }
        else FetchPlayer(OnPlayerProfileUpdated);
    }

    private static void Reveal(KivoRewardFeedbackManager reveal, List<RewardList> rewardLists)
    {
        // Without the catalog nothing is queued, but the caller still starts the display and with
        // it the later fetch.
        if (DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description is not { } goods) return;
        // Parts are gathered here and handed over together after the loop, while the other items
        // are handed over one by one.
        List<PerformancePartDescription> parts = [];
        foreach (string id in rewardLists.SelectMany(static list => list.Items))
        {
            // Of a bundle with a car that is the car.
            ItemDescription? item = goods.GetItem(id) ?? goods.GetBundle(id)?.Items.Select(goods.GetItem).FirstOrDefault(static each => each?.Type == PurchaseType.Vehicle);
            // An unknown id, a bundle without a car or an item of another type matches no case and
            // is skipped.
            switch (item?.Type)
            {
                case PurchaseType.Vehicle or PurchaseType.KivoSticker or PurchaseType.Livery or PurchaseType.OfficialHelmet:
                    reveal.AddItemRewardFeedback(item);
                    break;
                case PurchaseType.PerformancePart:
                    // Parts are found by number, so an id that isn't a number is logged just like
                    // one without a description.
                    if (int.TryParse(item.UniqueID, CultureInfo.InvariantCulture, out int uid) && RnDHelpers.FindPartDesc(uid) is { } part) parts.Add(part);
                    else Logger.LogError(nameof(LeagueInfosWidget), $"Unknown part UID {item.UniqueID}");
                    break;
            }
        }
        if (parts.Count > 0) reveal.SetPartsFeedback(parts);
    }
}
