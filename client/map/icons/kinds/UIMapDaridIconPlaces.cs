using Map;
using Rewards;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>A car dealer, with the signs of what he sells one after the other.</summary>
public sealed class UIMapDaridIconCarDealer : UIMapDaridIcon
{
    [Authored] internal SpriteCrossFader _crossFaderLogos = null!;

    public override void Initialize(MapInfo mapInfo, global::Map.Map? map)
    {
        base.Initialize(mapInfo, map);
        UpdateSprites();
        UpdateTexts();
    }

    public override List<Image> GetButtonImages() => _crossFaderLogos.ImageBack is { } back ? [back, _crossFaderLogos.ImageFront] : [_crossFaderLogos.ImageFront];

    public override void ButtonPressed()
    {
        if (MapInfo is not { } place || !TryClickOnIcon()) return;
        UpdateLastSelectedMapInfo();
        place.Map!.LoadCarDealer(place);
    }

    public override void UpdateSprites()
    {
        if (MapInfo?.UsedElement is CarDealer dealer) ShowLogos(_crossFaderLogos, dealer);
    }

    /// <summary>Only the map has them.</summary>
    internal static void ShowLogos(SpriteCrossFader logos, CarDealer dealer)
    {
        List<DaridIconParameters.VehicleDealerSpriteInfos> signs =
            [.. UIMapHelper.TryGetInstance?.DaridIconParameters.GetVehicleDealerInfos(dealer).OfType<DaridIconParameters.VehicleDealerSpriteInfos>() ?? []];
        if (signs.Count == 0) return;
        logos.SetSprites([.. signs.Select(static sign => sign.SpriteNormal).OfType<Sprite>()]);
        logos.SetPressedSprites([.. signs.Select(static sign => sign.SpritePressed).OfType<Sprite>()]);
        logos.StartAnimation();
    }

    /// <summary>What he sells. All dealers have the same name, which content writes.</summary>
    public override void UpdateTexts()
    {
        if (Text2 is not { } classes || MapInfo?.UsedElement is not CarDealer dealer) return;
        // Each class comes with a blank of its own.
        classes.Text = dealer.GetClassOrSubClassListString(addCategoryText: true).Replace("  ", " ", StringComparison.Ordinal);
    }
}

/// <summary>Something to be collected, once.</summary>
public sealed class UIMapDaridIconRewards : UIMapDaridIcon
{
    public bool Used { get; private set; }

    public override void ButtonPressed()
    {
        if (Used || MapInfo is not { } place || !TryClickOnIcon()) return;
        if (place.CustomData is not RewardList { Rewards.Count: > 0 } rewards)
        {
            Logger.LogError(nameof(UIMapDaridIconRewards), "Reward list is null");
            return;
        }
        Used = true;
        place.Map!.MapInfoList.Remove(place);
        RewardMessageManager.Instance.EnqueueReward(rewards);
        RewardMessageManager.Instance.ShowRewards();
    }
}

/// <summary>A race to which somebody has challenged the player, or he somebody.</summary>
public sealed class UIMapDaridIconChallenge : UIMapDaridIcon
{
    public override void ButtonPressed()
    {
        if (MapInfo is not { Map: { } map } place || !TryClickOnIcon()) return;
        UpdateLastSelectedMapInfo();
        map.OpenChallenges(place);
    }
}

/// <summary>The league's landmark. While it is locked it says how many stars open it.</summary>
public sealed class UIMapDaridIconLeagueLandmark : UIMapDaridIcon
{
    public override void Initialize(MapInfo mapInfo, global::Map.Map? map)
    {
        base.Initialize(mapInfo, map);
        Rect2?.SceneObject.SetActive(mapInfo.IsLocked);
        if (Text2 is not { } needed) return;
        needed.SceneObject.SetActive(mapInfo.IsLocked);
        needed.Text = $"{LeagueHelpers.GetLeagueNeededStars()} {LocalizationTools.GetText("CHAMPIONSHIP_STARSNEEDED")}";
    }

    public override void ButtonPressed()
    {
        if (MapInfo is not { Map: { } map } place || !TryClickOnIcon() || place.IsLocked) return;
        UpdateLastSelectedMapInfo();
        map.OnDownloadLeagueConfigurationElementsFinished(cancelled: false, place.UsedElement!, "", gameModeData: null);
    }
}

/// <summary>A shop that this game doesn't open.</summary>
public sealed class UIMapDaridIconPerformanceShop : UIMapDaridIcon
{
    public override void ButtonPressed()
    {
        if (MapInfo is not null && TryClickOnIcon()) UpdateLastSelectedMapInfo();
    }
}
