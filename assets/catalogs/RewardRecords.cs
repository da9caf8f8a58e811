using Purchase;
using Zorvik.Assets.Cars;
using Zorvik.Kivo.Catalogs.AdsSettings;
using Zorvik.Kivo.Catalogs.ChristmasPass;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Network;

namespace Zorvik.Assets.Catalogs;

/// <summary>What the services give players, from the same tables that tell the players of it.</summary>
internal static class RewardRecords
{
    private const int NewsletterTickets = 20;

    public static RewardRules Build()
    {
        KivoGameSettingsDescription settings = SettingsRecords.Build().Description!;
        KivoAdsSettingsDescription ads = settings.KivoAdsSettings;
        KivoChristmasPassDescription holidays = HolidayRecords.BuildPass();
        PurchaseDescription goods = PurchaseRecords.Build().Description!;
        return new RewardRules
        {
            NewsletterKivoTickets = NewsletterTickets,
            MainMenuAdKivoTickets = ads.MainMenuAdKivoTickets,
            MainMenuAdTicksCooldown = ads.MainMenuAdTicksCooldown,
            MainMenuAdDuelsCooldown = ads.MainMenuAdDuelsCooldown,
            BoostDuelRewardsAdTicksCooldown = ads.BoostDuelRewardsAdTicksCooldown,
            BoostDuelRewardsAdDuelsCooldown = ads.BoostDuelRewardsAdDuelsCooldown,
            HolidayPass = holidays.ChristmasPassShortCode,
            Holidays = Enumerable.Range(0, holidays.Days.Count).ToDictionary(holidays.GetDayDateAsUID, i => new HolidayRules(
                new RewardPack { KivoTickets = holidays.Days[i].OpeningKivoTicketsReward, ResourcePoints = holidays.Days[i].OpeningResourcePointsReward },
                Open(goods.GetCustom(holidays.Days[i].RewardUID)))),
            MissionSkipCreditsCost = settings.KivoESportDescription.MissionSkipCreditsCost,
            LeagueProgression = [.. LeagueRecords.Build().Configuration!.LeagueProgressionRewards.Select(reward =>
                new LeagueRewardRules(reward.CupsPoints, Open(goods.GetCustom(reward.RewardUID))))],
            EliteSeasons = [.. Enumerable.Range(0, Series.SeriesLeagues.FirstEliteCups.Length).Select(static tier =>
                new RewardPack { KivoTickets = 95 - 15 * tier, ResourcePoints = 2350 - 350 * tier, Parts = 6 - tier })],
            Goods = goods._itemDescriptionsDico.Values.Concat(goods._consumableDescriptionsDico.Values).Where(static item => PricesOf(item).Count > 0)
                .ToDictionary(static item => item.UniqueID, BuildGoods),
            OfficialHelmets = [.. SeasonRecords.Build().Helmets.Values.Where(static helmet => !helmet.IsDefault).Select(static helmet => helmet.UniqueID)],
        };
    }

    private static GoodsRules BuildGoods(ItemDescription item) => new(item.PlaceInInventory() ? item.Type.ToString() : "",
        (int)PricesOf(item).GetValueOrDefault(Consumable.KivoTicket), (int)PricesOf(item).GetValueOrDefault(Consumable.ResourcePoint),
        item.GetConsumableState() == ConsumableState.Consumable ? 0 : 1,
        new RewardPack { KivoTickets = Sum(item, Consumable.KivoTicket), ResourcePoints = Sum(item, Consumable.ResourcePoint) });

    private static Dictionary<Consumable, float> PricesOf(ItemDescription item) => item._GetPrices(PurchaseArea.World)!;

    private static int Sum(ItemDescription item, Consumable currency) =>
        item.Rewards.Where(reward => reward.Type == currency).Sum(static reward => reward.Value);

    private static RewardPack Open(CustomDescription? pack) => pack is not SpecialEventPackDescription known ? new RewardPack()
        : new RewardPack { KivoTickets = known.KivoCredits, ResourcePoints = known.ResourcePoints, Parts = known.MaxPartCount };
}
