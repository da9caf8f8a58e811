using System.Globalization;
using Purchase;
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Localization;
using static Zorvik.Kivo.UI.RewardUIType;

namespace Zorvik.Kivo.UI;

/// <summary>A row with the most important rewards of a tier, a pack or an offer.</summary>
public sealed class RewardUIList : Component
{
    public const string MULTIPLY_MARK = "<sub>x</sub>";

    private static readonly RewardUIType[] ITEMS_DISPLAY_PRIORITIES =
    [
        PhysicalReward,
        Car,
        Livery,
        Helmet,
        Stickers,
        KivoCredits,
        ResourcePoint,
        GuaranteedLegendaryParts,
        GuaranteedEpicParts,
        GuaranteedRareParts,
        CommonParts,
        RandomParts,
    ];

    /// <summary>One for each type.</summary>
    [Authored]
    internal List<RewardUIItem> _rewardUIItems = [];

    /// <summary>Maximum number of rewards in the row, not counting resource points.</summary>
    [Authored]
    internal int _maxElements = 6;

    [Authored]
    internal int _maxPartsTypeToDisplay = 4;

    [Authored]
    internal bool _alwaysDisplayGuarantedRares;

    private readonly Dictionary<RewardUIType, RewardUIItem> _rewardUIItemsByType = [];

    public List<RewardUIItem> RewardUIItems => _rewardUIItems;

    private static PurchaseDescription? Purchases => DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description;

    /// <param name="rewardFactor">Multiplier for money and parts, 1 without the pass.</param>
    public void InitializeReward(UIReward rewards, bool isEventPassPresentAndOwned, float rewardFactor) =>
        InitializeItems(
            rewards.ResourcePoints,
            rewards.KivoCredits,
            rewards.CardPack,
            isEventPassPresentAndOwned,
            rewardFactor,
            rewards.StickersUIDs,
            rewards.HelmetIDs,
            rewards.LiveryUIDs,
            rewards.CarIDs,
            rewards.PhysicalRewardIDs
        );

    public void InitializeItems(
        int resources,
        int credits,
        UICardPackReward? cardPack,
        bool isEventPassPresentAndOwned,
        float rewardFactor,
        List<string>? stickers,
        List<string>? helmets,
        List<string>? liveries,
        List<string>? cars,
        List<string>? physicals
    )
    {
        FindItems();
        int rare = Scale(cardPack?.GuaranteedRareParts);
        int epic = Scale(cardPack?.GuaranteedEpicParts);
        int legendary = Scale(cardPack?.GuaranteedLegendaryParts);
        int regular = Scale(cardPack?.GuaranteedRegularParts);
        int guaranteed = rare + epic + legendary + regular;
        resources = Scale(resources);
        credits = Scale(credits);
        ReadOnlySpan<(RewardUIType, int)> rewards =
        [
            (ResourcePoint, resources),
            (RandomParts, guaranteed > 0 ? guaranteed : Scale(cardPack?.MaxPartCount)),
            (CommonParts, regular),
            (GuaranteedRareParts, rare),
            (GuaranteedEpicParts, epic),
            (GuaranteedLegendaryParts, legendary),
            (KivoCredits, credits),
        ];
        foreach ((RewardUIType type, int quantity) in rewards)
        {
            if (Find(type) is not { } item)
                continue;
            item.SetTitle(GetFormatedTitle(type, quantity, ""));
            item.SetEventPassStamp(isEventPassPresentAndOwned, rewardFactor);
        }
        if (resources > 0)
            Show(ResourcePoint);
        if (credits > 0)
            Show(KivoCredits);
        ShowParts(cardPack);
        ShowItems(Stickers, stickers);
        ShowItems(Helmet, helmets);
        ShowItems(Livery, liveries);
        ShowItems(Car, cars);
        ShowPhysicalReward(physicals);
        UpdateListLayout();

        int Scale(int? amount) => amount > 0 ? (int)MathF.Ceiling(amount.Value * rewardFactor) : amount ?? 0;
    }

    public void SetMaxElementsToDisplay(int max)
    {
        _maxElements = max;
        UpdateListLayout();
    }

    /// <param name="specialID">Id of the sticker, livery or helmet. Ignored for other types.</param>
    public static string GetFormatedTitle(RewardUIType type, int quantity, string specialID)
    {
        string amount = MULTIPLY_MARK + quantity.ToString(CultureInfo.InvariantCulture);
        _ = int.TryParse(specialID, CultureInfo.InvariantCulture, out int uid);
        DatabaseManager? data = DatabaseManager.TryGetInstance;
        switch (type)
        {
            case ResourcePoint:
                return $"<size=130%>{TextIcon.RESOURCE_POINTS}</size>\n{amount}";
            case KivoCredits:
                return $"{TextIcon.KIVO_TICKETS}\n{amount}";
            case >= RandomParts and <= GuaranteedLegendaryParts:
                return $"{TextIcon.PARTS}\n{amount}";
            case Stickers:
                return Name(
                    data?.GetCatalog<KivoCustomizationCatalog>()?.StickerDescs?.GetValueOrDefault(uid)?.LocalizedName,
                    KivoRewardFeedbackManager.REWARD_STICKER_TITLE
                );
            case Livery:
                return Name(
                    data?.GetCatalog<KivoCustomizationCatalog>()?.MasterLiveriesDescs?.GetValueOrDefault(uid)?.LocalizedName,
                    KivoRewardFeedbackManager.REWARD_LIVERY_TITLE
                );
            case Helmet:
                return Name(data?.GetCatalog<KivoDataCatalog>()?.GetKivoHelmet(uid)?.LocalizedName, "PLAYERPROFILE_HELMET_MENU");
            case PhysicalReward or Car:
                return "";
            default:
                Logger.LogWarning(nameof(RewardUIList), $"Unknown format for type {type}");
                return $"[{quantity}x {type}]";
        }

        string Name(string? own, string kind)
        {
            string text = new LocalizedString(kind).Text;
            return string.IsNullOrEmpty(own) ? $"{text}\n{amount}" : $"{own}\n{text}";
        }
    }

    private RewardUIItem? Find(RewardUIType type) => _rewardUIItemsByType.GetValueOrDefault(type);

    private void Show(RewardUIType type)
    {
        if (Find(type) is { } item)
            item.Show();
        else
            Logger.LogWarning(nameof(RewardUIList), $"No item with type {type} in reward list");
    }

    private void FindItems()
    {
        _rewardUIItemsByType.Clear();
        foreach (RewardUIItem item in _rewardUIItems)
        {
            if (_rewardUIItemsByType.TryAdd(item.RewardUIType, item))
                item.Hide();
            else
                Logger.LogWarning(nameof(RewardUIList), $"rewardUIItemsByType already contains key {item.RewardUIType}");
        }
    }

    private void ShowParts(UICardPackReward? pack)
    {
        if (pack is null)
            Logger.LogWarning(nameof(RewardUIList), "Card pack is null unable to display parts UI");
        if (pack is not { MaxPartCount: > 0 })
            return;
        int shown = 0;
        ShowGuaranteed(GuaranteedLegendaryParts, pack.GuaranteedLegendaryParts);
        ShowGuaranteed(GuaranteedEpicParts, pack.GuaranteedEpicParts);
        if (shown < 2 || _alwaysDisplayGuarantedRares)
            ShowGuaranteed(GuaranteedRareParts, pack.GuaranteedRareParts);
        if (shown == 0)
            Show(RandomParts);
        else
            ShowGuaranteed(CommonParts, pack.GuaranteedRegularParts);

        void ShowGuaranteed(RewardUIType type, int count)
        {
            if (count < 1 || shown >= _maxPartsTypeToDisplay)
                return;
            Show(type);
            shown++;
        }
    }

    /// <summary>Shows the first item of a type. Liveries and cars are only shown when their image has been loaded.</summary>
    private void ShowItems(RewardUIType type, List<string>? ids)
    {
        if (Find(type) is not { } item)
            return;
        item.HideImage();
        if (ids is not [var id, ..])
            return;
        item.SetTitle(GetFormatedTitle(type, 1, id));
        if (type is Stickers or Helmet)
            item.Show();
        if (FindPicture(type, id, item) is { } path)
            item.LoadImage(path, OnPictureLoaded);
        else
            Logger.Log(nameof(RewardUIList), $"Won't show {type} item {id} because path is null");
    }

    private void OnPictureLoaded(RewardUIItem item)
    {
        if (item.RewardUIType is Livery or Car)
            item.Show();
        UpdateListLayout();
    }

    private static string? FindPicture(RewardUIType type, string id, RewardUIItem item) =>
        type switch
        {
            Stickers => RewardPictures.FindPath(PurchaseType.KivoSticker, id, out _),
            Helmet => RewardPictures.FindPath(PurchaseType.OfficialHelmet, id, out _),
            Livery => RewardPictures.FindPath(PurchaseType.Livery, id, out _),
            _ => FindCar(id, item),
        };

    /// <summary>Sets the item's title and returns the path of the car's image. Accepts the id of a car or of its bundle.</summary>
    private static string? FindCar(string id, RewardUIItem item)
    {
        if (Purchases?.GetItem(id) is { Type: PurchaseType.Vehicle } car)
        {
            item.SetTitle(car.Name);
            return RewardPictures.FindPath(PurchaseType.Vehicle, id, out _);
        }
        if (Purchases?.GetBundle(id) is not { } bundle)
        {
            Logger.LogWarning(nameof(RewardUIList), $"Car reward - Unable to find Bundle Description with id: {id}");
            return null;
        }
        Catalog? cars = DatabaseManager.TryGetInstance?.GetCatalog<Catalog>();
        if (cars?.FindModelDescriptionByPurchasableBundleId(id) is not { } model)
        {
            Logger.LogError(nameof(RewardUIList), $"No model desc. found for vehicle bundle : {bundle.Name}");
            return null;
        }
        item.SetTitle(
            DatabaseManager.Instance.GetCatalog<LocalizationCatalog>()?.HasString(model.LocalizedNameKey) == true
                ? new LocalizedString(model.LocalizedNameKey).Text
                : bundle.Name
        );
        if (cars.FindDescriptionFromModelId(model.UniqueID) is not { } description)
            return null;
        return description.SideViewSpriteBundlePath is { Length: > 0 } side ? side : description.FrontViewSpriteBundlePath;
    }

    private void ShowPhysicalReward(List<string>? ids)
    {
        if (Find(PhysicalReward) is not { } item)
            return;
        item.HideImage();
        if (ids is not [var id, ..])
            return;
        if (Purchases?.GetCustom(id) is not { } reward)
        {
            Logger.LogError(nameof(RewardUIList), $"No Physical reward found with id: {id}");
            return;
        }
        item.SetTitle((reward as PhysicalRewardDescription)?.LocalizedName?.Text ?? reward.Name);
        if (reward.ImagePaths is not [var path, ..])
            Logger.LogWarning(nameof(RewardUIList), "Physical reward found but Image path not setted");
        else if (Resources.Load<Sprite>(path) is { } picture)
        {
            item.SetSprite(picture);
            item.Show();
        }
    }

    private void UpdateListLayout()
    {
        int shownCount = 0;
        foreach (RewardUIType type in ITEMS_DISPLAY_PRIORITIES)
        {
            if (type == ResourcePoint || Find(type) is not { SceneObject.ActiveSelf: true } item)
                continue;
            if (shownCount < _maxElements)
                shownCount++;
            else
            {
                item.Hide();
                Logger.Log(nameof(RewardUIList), $"{item.Name} disabled, too much items ({_maxElements} max)");
            }
        }
    }
}
