using Purchase;
using Zorvik.Assets.Cars;
using Zorvik.Kivo.Catalogs.AdsSettings;
using Zorvik.Kivo.Catalogs.ChristmasPass;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Network;

namespace Zorvik.Assets.Catalogs;

/// <summary>The services' rewards, based on the same tables that the game shows to players.</summary>
internal static class RewardRecords
{
    private const int NewsletterTickets = 20;

    public static RewardRules Build()
    {
        KivoGameSettingsDescription settings = SettingsRecords.Build().Description!;
        KivoAdsSettingsDescription ads = settings.KivoAdsSettings;
        KivoChristmasPassDescription holidays = HolidayRecords.BuildPass();
        PurchaseDescription goods = PurchaseRecords.Build().Description!;
        KivoLeagueCatalogData leagues = LeagueRecords.Build();
        return new RewardRules
        {
            NewsletterKivoTickets = NewsletterTickets,
            MainMenuAdKivoTickets = ads.MainMenuAdKivoTickets,
            MainMenuAdTicksCooldown = ads.MainMenuAdTicksCooldown,
            MainMenuAdDuelsCooldown = ads.MainMenuAdDuelsCooldown,
            BoostDuelRewardsAdTicksCooldown = ads.BoostDuelRewardsAdTicksCooldown,
            BoostDuelRewardsAdDuelsCooldown = ads.BoostDuelRewardsAdDuelsCooldown,
            HolidayPass = holidays.ChristmasPassShortCode,
            HolidaysDecemberDay = holidays.DecemberStartDay,
            HolidaysJanuaryDay = holidays.JanuaryEndDay,
            Holidays = holidays.Days.ConvertAll(day => new HolidayRules(
                new RewardPack { KivoTickets = day.OpeningKivoTicketsReward, ResourcePoints = day.OpeningResourcePointsReward },
                GoodsRecords.Open(goods, day.RewardUID)
            )),
            MissionSkipCreditsCost = settings.KivoESportDescription.MissionSkipCreditsCost,
            Missions = MissionRecords.BuildRules(goods),
            ESportMissions = MissionRecords.BuildESportRules(goods),
            LeagueProgression = leagues
                .Configuration!.LeagueProgressionRewards.Select(
                    (reward, i) =>
                        new LeagueRewardRules(reward.CupsPoints, GoodsRecords.Open(goods, reward.RewardUID), LeaguePath.GetPointsInstead(i))
                )
                .ToList(),
            EliteSeasons = [.. leagues.Description!._eliteLeagues!.Select(tier => GoodsRecords.Open(goods, $"{tier.SeasonRewardShopUID}"))],
            Goods = GoodsRecords.Build(goods, settings.ShopPromoSettings),
            Conversions = goods
                .ConsumableConversionDescription.ConsumableConversionRates.Select(static conversion => conversion.ToRules())
                .ToList(),
            FreePack = goods.DailyPackSettings.FreePackUID,
            OfficialHelmets =
            [
                .. SeasonRecords.Build().Helmets.Values.Where(static helmet => !helmet.IsDefault).Select(static helmet => helmet.UniqueID),
            ],
        };
    }
}
