/*
 * Checks when an ad may be watched again and which cooldown it reports, for ad types with
 * different rules. The test prepares the settings and a fixed clock, loads one watched ad from
 * JSON into a KivoAdsProfile and asks the KivoAdData of the tested type.
 */
using Database;
using Zorvik.Common;
using Zorvik.Kivo.Catalogs.AdsSettings;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player.Ads;

namespace Zorvik.Tests.Profile;

public sealed class AdsTests : GameTest
{
    /// <summary>
    /// It is 3 a.m., and the player watched the last ad `minutes` ago. `duels` is the number of duels until the next ad, or -1 if only the time
    /// counts. `cooldown` is a number of duels or seconds.
    /// </summary>
    [Theory]
    [InlineData(KivoAdType.MainMenu, 1, 0, true, 0)]
    [InlineData(KivoAdType.MainMenu, 4, -1, false, 360)]
    [InlineData(KivoAdType.MainMenu, 4, 3, false, 3)]
    [InlineData(KivoAdType.BoostDuelRewards, 11, 3, true, 3)]
    [InlineData(KivoAdType.DailyGift, 181, 0, true, -10800)]
    [InlineData(KivoAdType.DailyGift, 179, 0, false, 75600)]
    [InlineData(KivoAdType.SkipChallenge, 0, 0, true, -1)]
    public void AdIsAvailableAgainAfterItsCooldown(KivoAdType type, int minutes, int duels, bool isAvailable, int cooldown)
    {
        // A main menu ad is free after 1 minute if no duels are left. With -1, the 10 minutes
        // count: 4 have passed, so 360 s remain. The daily gift follows the calendar day: 181
        // minutes before 3 a.m. was yesterday, but 179 minutes before is today, which leaves 21
        // hours, or 75600 s, until midnight.
        var settings = DataAsset.Create<KivoGameSettingsCatalog>();
        settings.SetDescription(
            new KivoGameSettingsDescription(1)
            {
                _kivoAdsSettings = new KivoAdsSettingsDescription
                {
                    _mainMenuAdTicksCooldown = 10 * TimeSpan.TicksPerMinute,
                    _boostDuelRewardsAdTicksCooldown = 10 * TimeSpan.TicksPerMinute,
                    _boostDuelRewardsAdPercentage = 0.125f,
                },
            }
        );
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(settings);
        DateTime now = new(2020, 3, 1, 3, 0, 0, DateTimeKind.Utc);
        new SceneObject("Clock").AddComponent<ZorvikTime>()._InitializeReference(now);
        // All four ad types share this record, so differences between them come from their rules.
        // The date is in milliseconds since the Unix epoch.
        JSONNode ad = new JSONClass
        {
            ["watchDate"] = (long)(now.AddMinutes(-minutes) - DateTime.UnixEpoch).TotalMilliseconds,
            ["duelsCount"] = duels,
        };
        var ads = new KivoAdsProfile();
        Assert.True(
            ads.SetFromJSON(
                new JSONClass
                {
                    ["adsProfile"] = new JSONClass
                    {
                        ["mainMenuAd"] = ad,
                        ["boostDuelRewardsAd"] = ad,
                        ["dailyGiftAd"] = ad,
                        ["skipChallengeAd"] = ad,
                    },
                }
            )
        );
        KivoAdData watched = ads.GetAdData(type)!;
        Assert.Equal((isAvailable, cooldown), (watched.IsAvailable(), watched.GetCooldownValue()));
        Assert.Equal(KivoAdsTools.GetRewardsTypes(type).Length, watched.RewardsValues!.Length);
        // The share of 0.125 is 12.5 percent, which becomes the whole number 12.
        Assert.Equal([12], ads.BoostDuelRewardsAd!.RewardsValues!);
    }
}
