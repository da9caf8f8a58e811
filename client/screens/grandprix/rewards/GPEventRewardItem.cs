/*
 * Represents one type of reward as a card whose picture, title and amount can be switched
 * separately. GPEventRewardsUI clears the card, sets or adds to its count, requests a picture and
 * shows it. The count decides which texts are visible, and the stored path decides whether a
 * picture that arrives later is still wanted. Setting the count turns its texts on again, so
 * preview mode must be chosen after the last count.
 */
using System.Globalization;
using Purchase;
using Zorvik.Common;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>
/// The order matters: GPEventRewardsUI treats values up to Stickers as the top row and later ones
/// as the bottom row.
/// </summary>
public enum GPEventRewardItemType
{
    ResourcePoint = 0,
    KivoTicket = 1,
    Cards = 2,
    Stickers = 3,
    Livery = 4,
    Helmet = 5,
    Car = 6,
    Physical = 7,
}

/// <summary>A card with one type of reward and its amount.</summary>
public sealed class GPEventRewardItem : Component
{
    [Authored]
    internal GPEventRewardItemType _itemType;

    [Authored]
    internal Label? _titleText;

    [Authored]
    internal Label? _amountText;

    // Shown instead of the title for types that have a singular and a plural form.
    [Authored]
    internal SceneObject? _singularTextObject;

    [Authored]
    internal SceneObject? _pluralTextObject;

    /// <summary>A picture of the item. Money and parts have an icon instead.</summary>
    [Authored]
    internal Image? _rewardItemImage;

    /// <summary>
    /// Kept so that amounts can be added up and the right texts restored after preview mode.
    /// </summary>
    private int _nbElements;

    /// <summary>Path of the requested picture.</summary>
    private string? _path;

    public GPEventRewardItemType ItemType => _itemType;

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    public void Clear()
    {
        // Without a path, a picture still being loaded for the previous reward is ignored when it
        // arrives.
        _path = null;
        if (_rewardItemImage != null)
            _rewardItemImage.Enabled = false;
        SetNbElements(0);
    }

    public void SetNbElements(int count)
    {
        _nbElements = count;
        // A count of 1 shows the singular text and 2 the plural. With 0, both texts and the amount
        // are hidden, leaving just the picture and title.
        _singularTextObject?.SetActive(count == 1);
        _pluralTextObject?.SetActive(count > 1);
        if (_amountText == null)
            return;
        _amountText.Text = string.Create(CultureInfo.InvariantCulture, $"x{count}");
        _amountText.SceneObject.SetActive(count > 0);
    }

    public void AddNbElements(int count) => SetNbElements(_nbElements + count);

    /// <summary>Shows only the picture.</summary>
    public void SetupPreviewMode() => ShowTexts(false);

    public void SetupValueMode() => ShowTexts(true);

    /// <summary>Loads the picture. Does nothing if the item has no picture.</summary>
    /// <param name="loadingCallback">Called when the picture is loaded.</param>
    public void LoadImage(string textUID, Action<GPEventRewardItem>? loadingCallback)
    {
        if (GetIconPath(textUID) is not { } path)
            return;
        _path = path;
        SpriteLoaderHelper.LoadAsyncSprite(path, sprite => OnTextureLoaded(path, sprite, loadingCallback));
    }

    private void OnTextureLoaded(string path, Sprite? sprite, Action<GPEventRewardItem>? loadingCallback)
    {
        // Loading ends later, when the card may have been cleared or given another picture. The
        // paths then differ, and neither the image nor the callback is touched.
        if (this == null || _path != path)
            return;
        if (_rewardItemImage != null)
        {
            _rewardItemImage.Sprite = sprite;
            _rewardItemImage.Enabled = true;
        }
        loadingCallback.Alive?.Invoke(this);
    }

    /// <summary>
    /// Returns null for money and parts, which makes LoadImage return without calling back.
    /// </summary>
    public string? GetIconPath(string uid) =>
        _itemType switch
        {
            GPEventRewardItemType.Stickers => RewardPictures.FindPath(PurchaseType.KivoSticker, uid, out _),
            GPEventRewardItemType.Livery => RewardPictures.FindPath(PurchaseType.Livery, uid, out _),
            GPEventRewardItemType.Helmet => RewardPictures.FindPath(PurchaseType.OfficialHelmet, uid, out _),
            GPEventRewardItemType.Car => RewardPictures.FindPath(PurchaseType.Vehicle, uid, out _),
            GPEventRewardItemType.Physical => FindPhysical(uid),
            _ => null,
        };

    /// <summary>
    /// Uses the first image path of the catalog entry. A missing entry and an entry without images
    /// are logged differently, but both give null.
    /// </summary>
    private static string? FindPhysical(string uid)
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description?.GetCustom(uid) is not { } reward)
            Logger.LogError(nameof(GPEventRewardItem), $"No Physical reward found with id: {uid}");
        else if (reward.ImagePaths is [var path, ..])
            return path;
        else
            Logger.LogWarning(nameof(GPEventRewardItem), "Physical reward found but Image path not setted");
        return null;
    }

    private void ShowTexts(bool isShown)
    {
        // Repeats the conditions of SetNbElements, so leaving preview mode doesn't bring back
        // texts that the count rules out.
        if (_titleText != null)
            _titleText.SceneObject.SetActive(isShown);
        _singularTextObject?.SetActive(isShown && _nbElements == 1);
        _pluralTextObject?.SetActive(isShown && _nbElements > 1);
        if (_amountText != null)
            _amountText.SceneObject.SetActive(isShown && _nbElements > 0);
    }
}
