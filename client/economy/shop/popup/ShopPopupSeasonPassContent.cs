using System.Globalization;
using Purchase;
using SeasonalContent;
using Store;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Event;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>What the pass of a season of grands prix brings, and how long the season runs.</summary>
public sealed class ShopPopupSeasonPassContent : IShopPopupContent
{
    [Authored] internal AsyncSpriteLoader _logoEvent = null!;
    [Authored] internal Label _eventTitle = null!, _endRewardFactorImageText = null!;

    /// <summary>A line and a smaller one below it for each thing: what comes at once, all grands prix, more at the end.</summary>
    [Authored] internal LocalizedRichText _firstBulletText = null!, _unlockAllGpText = null!, _endRewardFactorText = null!;
    [Authored] internal LocalizedRichText _firstBulletSubText = null!, _unlockAllGpSubText = null!, _endRewardFactorSubText = null!;
    [Authored] internal LocalizedRichText _timerText = null!;

    private DateTime _endEventDate;
    private long _shownSeconds = -1;

    public override void Init(IQuorStoreItem item)
    {
        Logger.LogError(GetType().Name, "Can not set season pass without season pass UID");
        ShopPopup.TryGetInstance?.Hide();
    }

    public override void Init(IQuorStoreItem item, int eventUId)
    {
        if (GPEventHelper.GetEventDescription<GPEventSeasonDescription>(eventUId) is not { } season)
        {
            Logger.LogError(GetType().Name, $"Active agent uid : {eventUId} has no GPEventDescription");
            ShopPopup.TryGetInstance?.Hide();
            return;
        }
        (_endEventDate, _shownSeconds) = (season.AgentsOngoing.UtcEnd, -1);
        _eventTitle.Text = season.LocalizedName;
        _endRewardFactorImageText.Text = Factor(season);
        if (season.UiSpriteTitlePath.Length > 0) _logoEvent.LoadSprite(season.UiSpriteTitlePath, PriorityLoad.Instant, null, forceReleaseOnDestroy: false);
        SetBullets(season);
        SetRewards(season);
        ShopAnalytics.ShowSeasonPass();
    }

    protected override void OnFrame()
    {
        TimeSpan left = _endEventDate - SeasonalManager.GetSeasonalUTCNow();
        if (left < TimeSpan.Zero) left = TimeSpan.Zero;
        if ((long)left.TotalSeconds == _shownSeconds) return;
        _shownSeconds = (long)left.TotalSeconds;
        _timerText.AddReplacementString("%%time%%", LocalizationTools.FormatDDHHMMSS((float)left.TotalSeconds, LocalizationTools.TimeSeparator.Space));
    }

    private static string Factor(GPEventSeasonDescription season) => string.Create(CultureInfo.InvariantCulture, $"x{season.SeasonPassFactor:0}");

    private static void Fill(LocalizedRichText text, params ReadOnlySpan<(string Name, string Value)> values)
    {
        foreach ((string name, string value) in values) text.AddReplacementString($"%%{name}%%", value);
    }

    private void SetBullets(GPEventSeasonDescription season)
    {
        (LocalizedRichText Text, LocalizedRichText More)[] lines =
            [(_firstBulletText, _firstBulletSubText), (_unlockAllGpText, _unlockAllGpSubText), (_endRewardFactorText, _endRewardFactorSubText)];
        foreach ((EventPassPopupBulletData bullet, (LocalizedRichText text, LocalizedRichText more)) in season.EventPassPopupBullets.Zip(lines))
        {
            if (bullet.BulletText.Length > 0) text.SetUniqueId(bullet.BulletText);
            if (bullet.BulletSubText.Length > 0) more.SetUniqueId(bullet.BulletSubText);
        }
        int count = season.GPEventDescriptionUIDs.Count, cost = Math.Max(0, season.GetPoolMappingEntryCost(GPEventHelper.GetLeaguePool(season)));
        foreach (LocalizedRichText text in (ReadOnlySpan<LocalizedRichText>)[_unlockAllGpText, _unlockAllGpSubText])
            Fill(text, ("eventName", season.LocalizedName), ("count", $"{count}"), ("price", $"{cost * count}"));
        Fill(_endRewardFactorText, ("passfactor", Factor(season)));
    }

    /// <summary>The best prize of the season, as it is with the pass.</summary>
    private void SetRewards(GPEventSeasonDescription season)
    {
        int tiers = season.GPEventRewardsWithCondition.Count;
        GPEventReward? best = (season.GetRewardByTier(tiers) ?? season.GetRewardByTier(tiers - 1))?.GetRewardForLeaguePool(GPEventHelper.GetLeaguePool(season));
        var pack = best is { CardPackID.Length: > 0 } ? ShopHelpers.PurchaseDesc?.GetCustom(best.CardPackID) as IShopPackDescription : null;
        Fill(_endRewardFactorSubText, ("passfactor", Factor(season)), ("creditsValue", Grow(best?.KivoCredits)), ("resourcePointValue", Grow(best?.ResourcePoints)),
            ("count", Grow(pack?.GuaranteedEpicParts)), ("count2", Grow(pack?.GuaranteedLegendaryParts)));

        string Grow(int? amount) => amount is { } known ? $"{(int)MathF.Ceiling(known * season.SeasonPassFactor)}" : "";
    }
}
