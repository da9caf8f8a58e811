using Map;
using Rewards;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>A car dealer. Its logos are shown one after the other.</summary>
public sealed class UIMapDaridIconCarDealer : UIMapDaridIcon
{
    [Authored]
    internal SpriteCrossFader _crossFaderLogos = null!;

    public override void Initialize(MapInfo mapInfo, global::Map.Map? map)
    {
        base.Initialize(mapInfo, map);
        UpdateSprites();
        UpdateTexts();
    }

    public override List<Image> GetButtonImages() =>
        _crossFaderLogos.ImageBack is { } back ? [back, _crossFaderLogos.ImageFront] : [_crossFaderLogos.ImageFront];

    public override void ButtonPressed()
    {
        if (MapInfo is not { } place || !TryClickOnIcon())
            return;
        UpdateLastSelectedMapInfo();
        place.Map!.LoadCarDealer(place);
    }

    public override void UpdateSprites()
    {
        if (MapInfo?.UsedElement is CarDealer dealer)
            ShowLogos(_crossFaderLogos, dealer);
    }

    /// <summary>Shows a dealer's logos in turn. Does nothing outside the map, because the logos are only loaded there.</summary>
    internal static void ShowLogos(SpriteCrossFader logos, CarDealer dealer)
    {
        List<DaridIconParameters.VehicleDealerSpriteInfos> signs =
        [
            .. UIMapHelper
                .TryGetInstance?.DaridIconParameters.GetVehicleDealerInfos(dealer)
                .OfType<DaridIconParameters.VehicleDealerSpriteInfos>()
                ?? [],
        ];
        if (signs.Count == 0)
            return;
        logos.SetSprites([.. signs.Select(static sign => sign.SpriteNormal).OfType<Sprite>()]);
        logos.SetPressedSprites([.. signs.Select(static sign => sign.SpritePressed).OfType<Sprite>()]);
        logos.StartAnimation();
    }

    /// <summary>Shows the classes that the dealer sells. The name is the same for all dealers and is already set in the scene.</summary>
    public override void UpdateTexts()
    {
        if (Text2 is not { } classes || MapInfo?.UsedElement is not CarDealer dealer)
            return;
        // GetClassOrSubClassListString puts an extra space before each class.
        classes.Text = dealer.GetClassOrSubClassListString(addCategoryText: true).Replace("  ", " ", StringComparison.Ordinal);
    }
}

/// <summary>A reward that can be collected once.</summary>
public sealed class UIMapDaridIconRewards : UIMapDaridIcon
{
    public bool Used { get; private set; }

    public override void ButtonPressed()
    {
        if (Used || MapInfo is not { } place || !TryClickOnIcon())
            return;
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

/// <summary>A race for which the player has sent or received a challenge.</summary>
public sealed class UIMapDaridIconChallenge : UIMapDaridIcon
{
    public override void ButtonPressed()
    {
        if (MapInfo is not { Map: { } map } place || !TryClickOnIcon())
            return;
        UpdateLastSelectedMapInfo();
        map.OpenChallenges(place);
    }
}

/// <summary>The league's landmark. Shows the required stars while it is locked.</summary>
public sealed class UIMapDaridIconLeagueLandmark : UIMapDaridIcon
{
    public override void Initialize(MapInfo mapInfo, global::Map.Map? map)
    {
        base.Initialize(mapInfo, map);
        Rect2?.SceneObject.SetActive(mapInfo.IsLocked);
        if (Text2 is not { } needed)
            return;
        needed.SceneObject.SetActive(mapInfo.IsLocked);
        needed.Text = $"{LeagueHelpers.GetLeagueNeededStars()} {LocalizationTools.GetText("CHAMPIONSHIP_STARSNEEDED")}";
    }

    public override void ButtonPressed()
    {
        if (MapInfo is not { Map: { } map } place || !TryClickOnIcon() || place.IsLocked)
            return;
        UpdateLastSelectedMapInfo();
        map.OnDownloadLeagueConfigurationElementsFinished(cancelled: false, place.UsedElement!, "", gameModeData: null);
    }
}

/// <summary>A shop that can't be opened in this game.</summary>
public sealed class UIMapDaridIconPerformanceShop : UIMapDaridIcon
{
    public override void ButtonPressed()
    {
        if (MapInfo is not null && TryClickOnIcon())
            UpdateLastSelectedMapInfo();
    }
}
