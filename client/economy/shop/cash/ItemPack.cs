using Purchase;
using SeasonalContent;
using Store;
using Zorvik.Kivo.Player;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>A pack with its image, contents and price. During holidays, it also shows the bonus.</summary>
public sealed class ItemPack : ICashShopPack
{
    public const float MAX_SIZE_FONT_PACK = 100f;
    public const float MIN_SIZE_FONT_PACK = 82f;

    private const string ImageFolder = "Sprites/UI/CashShop/";
    private const string TextPrefix = "CASHSHOP_";

    private static readonly Color GREY_FONT_COLOR = new Color32(153, 153, 153, 255);
    private static readonly Color WHITE_FONT_COLOR = new Color32(255, 255, 255, 255);
    private static readonly Color GOLD_FONT_COLOR = new Color32(239, 214, 0, 255);

    [Authored]
    internal Label _packName = null!;

    [Authored]
    internal Label _packContent = null!;

    [Authored]
    internal Label _packPrice = null!;

    /// <summary>Shown instead of the price.</summary>
    [Authored]
    internal LocalizedString? _soldOut;

    // The background and the pack's image. `_mulImage` darkens the image, and `_addImage` brightens it.
    [Authored]
    internal Image _background = null!;

    [Authored]
    internal Image _baseImage = null!;

    [Authored]
    internal Image? _mulImage;

    [Authored]
    internal Image? _addImage;

    [Authored]
    internal UiRect _discountPackContainer = null!;

    [Authored]
    internal Label _discountPackContent = null!;

    [Authored]
    internal Label _discountPackPercent = null!;

    /// <summary>Factor on the font sizes.</summary>
    [Authored]
    internal float _textScale = 1f;

    /// <summary>Returns the path of an image. Some names are already whole paths.</summary>
    public override string GetImagePath(string imageName) =>
        imageName.StartsWith(ImageFolder, StringComparison.Ordinal) ? imageName : ImageFolder + imageName;

    protected override void InitializePack()
    {
        if (CurrentPack is not { PurchasableItem: { } item } pack)
            return;
        string text = TextPrefix + pack.LocalizedPackName;
        _packName.Text =
            item.StoreType == QuorStoreType.InGame && LocalizationTools.Texts?.HasString(text) == true
                ? LocalizationTools.GetText(text)
                : pack.LocalizedPackName;
        Write(_packContent, pack.GetBaseContent(), MAX_SIZE_FONT_PACK, WHITE_FONT_COLOR);
        bool isSoldOut = KivoPlayerProfile.Current?.ShopProfile.IsSoldOut(item.Id) == true;
        Interactable = !isSoldOut;
        Write(_packPrice, isSoldOut ? _soldOut?.Text ?? "" : pack.GetPackPrice(), MAX_SIZE_FONT_PACK, WHITE_FONT_COLOR);
        // Holiday images are wider than the card, and keep their own colours.
        if (BackgroundToDisplay is { } background)
        {
            _background.Sprite = background;
            _background.Covers = true;
            _background.Color = Color.White.WithAlpha(_background.Color.A);
        }
        foreach (string image in pack.GetPackImages())
            AssignSpriteToCorrectImage(image);
        _discountPackContainer.SceneObject.SetActive(false);
        ComputeSeasonalReplacements();
    }

    /// <summary>Updates the shop after a purchase. The pack may be sold out now, or replaced by the normal pack.</summary>
    protected override void OnPackPurchased(PurchaseResult result)
    {
        InitializePack();
        if (
            result == PurchaseResult.Success
            && CurrentPack?.PurchasableItem is { } item
            && InventoryHelper.IsAlreadyPossessed(item.Id)
            && CashShopManager.TryGetInstance is { CashShopMenuUIContainer.ContainedMenuEnabled: true } shop
        )
            shop.DisplayCashShop(Category);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        ReadOnlySpan<Image?> layers = [_mulImage, _addImage, _baseImage];
        foreach (Image? layer in layers)
            if (layer != null)
                layer.Sprite = null;
    }

    private void AssignSpriteToCorrectImage(string imageName)
    {
        if (imageName.Length == 0)
            return;
        Image? layer =
            imageName.Contains("MUL", StringComparison.OrdinalIgnoreCase) ? _mulImage
            : imageName.Contains("ADD", StringComparison.OrdinalIgnoreCase) ? _addImage
            : _baseImage;
        if (layer == null)
            return;
        layer.SceneObject.SetActive(true);
        layer.Sprite = Resources.Load<Sprite>(GetImagePath(imageName));
    }

    private void ComputeSeasonalReplacements()
    {
        List<HolidaysCashShopPack> agents = [];
        if (
            SeasonalManager.TryGetInstance?.RetrieveOngoingSeasonalAgents(agents) != true
            || QuorStoreManager.TryGetInstance is not { } store
        )
            return;
        IEnumerable<HolidaysCashShopPack.PackModificationRule> rules = agents
            .Where(agent => agent.Category == Category)
            .SelectMany(static agent => agent.ModificationRules);
        foreach (HolidaysCashShopPack.PackModificationRule rule in rules)
            if (rule.PackIdToRemove.Length > 0 && rule.PackIdToAdd == CurrentPack!.PurchasableItem!.Id)
                SetupDiscount(store.GetStoreItem(rule.PackIdToRemove), CurrentPack.PurchasableItem);
    }

    private void SetupDiscount(IQuorStoreItem? replacedItem, IQuorStoreItem? replacementItem)
    {
        if (replacedItem is null || replacementItem is null)
            return;
        _discountPackContainer.SceneObject.SetActive(true);
        // The integer division rounds down: 2.5 times the normal amount is shown as +100%.
        int? more = (
            from reward in replacementItem.Rewards
            from usual in replacedItem.Rewards
            where usual.Type == reward.Type && usual.Value > 0
            select (int?)(reward.Value / usual.Value * 100 - 100)
        ).Max();
        _discountPackPercent.Text = more is { } percent ? $"+{percent}%" : "";
        Write(_packContent, CashShopPackDescription.BuildContentString(replacedItem.Rewards), MIN_SIZE_FONT_PACK, GREY_FONT_COLOR);
        Write(
            _discountPackContent,
            CashShopPackDescription.BuildContentString(replacementItem.Rewards),
            MAX_SIZE_FONT_PACK,
            GOLD_FONT_COLOR
        );
    }

    private void Write(Label label, string text, float size, Color color)
    {
        label.Text = text;
        label.FontSize = size * _textScale;
        label.Color = color;
    }
}
