/*
 * Fills a shop popup with the icon and name of a customization item, and shows either the buy
 * button or the owned text. Init sets everything for one item and starts loading its icon,
 * UpdateBoughtStatus can refresh the ownership alone, and OnDisable resets the view for the next
 * use.
 */
using Store;
using Zorvik.Common;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Shop.UI;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>Shows the image and name of a livery or sticker that is for sale.</summary>
public abstract class ICustoPackContent : IShopPopupContent
{
    [Authored]
    internal Image _stickerPreview = null!;

    [Authored]
    internal Label _name = null!;

    [Authored]
    internal SceneObject? _buyButton;

    [Authored]
    internal SceneObject? _ownedText;

    /// <summary>
    /// Identifies the current request: an icon that finishes loading is used only if its item is
    /// still this one.
    /// </summary>
    private KivoCustomizationTextureDescription? _item;

    public override void Init(IQuorStoreItem item)
    {
        _stickerPreview.Enabled = false;
        // Null for purchasables of other types, which get an empty name and no image.
        _item = item.Purchasable as KivoCustomizationTextureDescription;
        _name.Text = _item?.LocalizedName ?? "";
        UpdateBoughtStatus(item);
        if (_item is not { } thing)
            return;
        SpriteLoaderHelper.LoadAsyncSprite(
            thing.IconPath.BundlePath,
            picture =>
            {
                // The popup may have been closed or show another item by now.
                if (this != null && ReferenceEquals(thing, _item))
                {
                    _stickerPreview.Sprite = picture;
                    _stickerPreview.Enabled = true;
                }
            },
            PriorityLoad.Instant
        );
    }

    public void UpdateBoughtStatus(IQuorStoreItem item)
    {
        // An offer without a purchasable counts as not owned, so the buy button stays visible.
        bool isOwned = item.Purchasable is { } thing && InventoryHelper.IsAlreadyPossessed(thing.GetItemId(), thing.GetPurchasableType());
        if (_buyButton != null)
            _buyButton.SetActive(!isOwned);
        if (_ownedText != null)
            _ownedText.SetActive(isOwned);
    }

    protected override void OnDisable()
    {
        // Also makes a pending icon callback fail its comparison.
        _item = null;
        _stickerPreview.Sprite = null;
        _stickerPreview.Enabled = false;
        if (_buyButton != null)
            _buyButton.SetActive(true);
        if (_ownedText != null)
            _ownedText.SetActive(false);
    }
}

public sealed class LiveryPackContent : ICustoPackContent;

public sealed class StickerPackContent : ICustoPackContent;
