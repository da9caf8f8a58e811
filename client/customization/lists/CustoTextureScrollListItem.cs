/*
 * Displays one livery or sticker whose image is loaded asynchronously, with an optional league
 * lock or price on top. Init resets the visuals and shows the loader; after it, one of the
 * DisplayAs methods can set the lock, price or plain look. One of the two loading coroutines then
 * fetches the image, from a path or out of an asset bundle, and ShowIcon puts it on screen. Since
 * items are reused while loads may still be running, the coroutines compare a content counter
 * before they show anything.
 */
using System.Collections;
using System.Globalization;
using Store;
using Zorvik.UI;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>A livery or sticker in the list. Shows the required league or the price if the player doesn't have it yet.</summary>
public sealed class CustoTextureScrollListItem : ISelectableScrollListItem
{
    private const string LeaguePlaceholder = "%%leagueTier%%";

    [Authored]
    internal RawImage _textureImage = null!;

    /// <summary>Shown instead of an image for the option to select nothing.</summary>
    [Authored]
    internal Image? _plainImage;

    /// <summary>Marks the option to select nothing.</summary>
    [Authored]
    internal Label _text = null!;

    [Authored]
    internal AspectRatioFitter _imageRatioFitter = null!;

    /// <summary>Shown while the image is loading.</summary>
    [Authored]
    internal SceneObject _loaderImage = null!;

    [Authored]
    internal SceneObject _vipButton = null!;

    [Authored]
    internal SceneObject _leagueUnlockPart = null!;

    [Authored]
    internal Image _leagueLockImage = null!;

    [Authored]
    internal LocalizedRichText _leagueLockText = null!;

    [Authored]
    internal SceneObject _purchasePart = null!;

    [Authored]
    internal CustoItemPack _itemPack = null!;

    /// <summary>
    /// Created on the first load and then reused with a new path. UnloadTexture releases what they
    /// hold, and OnDestroy also drops the references themselves.
    /// </summary>
    private IAsyncRef? _textureRef;
    private IAsyncRef? _iconAssetBundleRef;
    private string _assetPath = "";
    private string _assetBundlePath = "";

    /// <summary>Increased whenever the item's content changes, to ignore images that were requested before.</summary>
    private int _content;

    public CustoItemPack ItemPack => _itemPack;
    public int ItemId { get; private set; } = -1;
    /// <summary>
    /// Tells which coroutine fits this item: LoadIconRoutineAssetBundle if true,
    /// LoadIconRoutineAssetSimple if false. It is true only when Init got a non-empty bundle path.
    /// </summary>
    public bool AsAssetBundlePath { get; private set; }

    /// <summary>Whether the player can select the item. False if it's locked or has to be bought.</summary>
    public bool IsAvailable { get; private set; } = true;

    public void Init(string assetPath, int itemId, bool isDefault, bool isSelectable, bool isVipOnly)
    {
        AsAssetBundlePath = false;
        _assetBundlePath = "";
        InitCommonSetup(assetPath, itemId, isDefault, isSelectable, isVipOnly);
    }

    public void Init(string assetPath, string assetBundlePath, int itemId, bool isDefault, bool isSelectable, bool isVipOnly)
    {
        AsAssetBundlePath = assetBundlePath.Length > 0;
        _assetBundlePath = assetBundlePath;
        InitCommonSetup(assetPath, itemId, isDefault, isSelectable, isVipOnly);
    }

    /// <summary>
    /// Removes the lock and the price but leaves IsSelectable alone, so CustoItemPack sets that
    /// itself after a purchase.
    /// </summary>
    public void DisplayAsAvailable() => Show(league: false, price: false);

    public void DisplayAsUnlockedWithLeague(int leagueToUnlock)
    {
        Show(league: true, price: false);
        _leagueLockText.AddReplacementString(LeaguePlaceholder, leagueToUnlock.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>
    /// The pack keeps a reference to this item, so that it can make the item available and
    /// selectable once the purchase has succeeded.
    /// </summary>
    public void DisplayAsPurchasable(IQuorStoreItem storeItem)
    {
        Show(league: false, price: true);
        _itemPack.Init(storeItem, this);
    }

    /// <summary>Shows a plain colour instead of an image, for the option to select nothing.</summary>
    public void DisplayAsPlain(Color tint)
    {
        _textureImage.Texture = null;
        // Without a separate plain image, the texture image is shown with no texture and gets its
        // colour from the tint below.
        _textureImage.Enabled = _plainImage == null;
        if (_plainImage != null)
        {
            _plainImage.Color = tint;
            _plainImage.Enabled = true;
        }
        UpdateSpriteTint(tint);
        SetImageAspecMode(AspectRatioFitter.AspectMode.EnvelopeParent);
        HideLoaderImage();
    }

    public bool IsWaitingPurchaseResult() => false;

    public void SetImageRatio(float ratio) => _imageRatioFitter.AspectRatio = ratio;

    public void SetImageAspecMode(AspectRatioFitter.AspectMode mode) => _imageRatioFitter.Mode = mode;

    public void UpdateSpriteTint(Color tint) => _textureImage.Color = tint.WithAlpha(_textureImage.Color.A);

    public override void OnListDisplayed()
    {
        if (_text.Enabled)
            UiLayout.RebuildNow(_text.UiRect);
        if (_leagueUnlockPart.ActiveSelf)
            UiLayout.RebuildNow(_leagueLockText.Label!.UiRect);
        if (_purchasePart.ActiveSelf)
            _itemPack.ForceRefreshPriceTextSize();
    }

    /// <summary>Loads the image and shows it. The panel loads one image at a time.</summary>
    public IEnumerator LoadIconRoutineAssetSimple()
    {
        // Remember the counter before waiting. If it is 5 here and Init reuses the item during the
        // load, it becomes 6, and the late image is dropped instead of appearing on the wrong
        // item.
        int content = _content;
        _textureRef ??= new IAsyncRef();
        _textureRef.FilePath = _assetPath;
        yield return _textureRef.LoadAsync();
        if (content == _content)
            ShowIcon(_textureRef?.Asset as Texture);
    }

    /// <inheritdoc cref="LoadIconRoutineAssetSimple"/>
    public IEnumerator LoadIconRoutineAssetBundle()
    {
        int content = _content;
        _iconAssetBundleRef ??= new IAsyncRef();
        _iconAssetBundleRef.FilePath = _assetBundlePath;
        yield return _iconAssetBundleRef.LoadAsync();
        // Stop if the item has changed or the bundle failed to load. In the second case the loader
        // stays visible, because only ShowIcon would hide it here.
        if (content != _content || _iconAssetBundleRef?.Resource is not { Status: AsyncResourceStatus.Loaded } bundle)
            yield break;
        AsyncLoadAssetRequest<Texture> icon = bundle.LoadAssetAsyncFromAssetBundle<Texture>(_assetPath);
        yield return icon;
        // Loading the texture from the bundle is a second wait, so the content has to be checked
        // again.
        if (content == _content)
            ShowIcon(icon.Asset);
    }

    public void HideLoaderImage() => _loaderImage.SetActive(false);

    public void UnloadTexture()
    {
        // Makes loads that are still running discard their result, which would otherwise bring
        // back an image after the unload.
        _content++;
        _textureImage.Texture = null;
        _textureRef?.Unref();
        _iconAssetBundleRef?.Unref();
    }

    public void DisplayDefaultText(bool isDefault) => _text.Enabled = isDefault;

    // Bound to the item's button.
    public void OnItemClicked() => OnClicked();

    protected override void OnDestroy()
    {
        UnloadTexture();
        _textureRef = null;
        _iconAssetBundleRef = null;
        base.OnDestroy();
    }

    private void InitCommonSetup(string assetPath, int itemId, bool isDefault, bool isSelectable, bool isVip)
    {
        _content++;
        ItemId = itemId;
        IsSelectable = isSelectable;
        _assetPath = assetPath;
        DisplayDefaultText(isDefault);
        _loaderImage.SetActive(true);
        // Both images stay hidden until ShowIcon or DisplayAsPlain enables one, so the previous
        // picture isn't seen under the new id.
        _textureImage.Enabled = false;
        if (_plainImage != null)
            _plainImage.Enabled = false;
        // Undo the tint and aspect mode that DisplayAsPlain may have left on a reused item.
        UpdateSpriteTint(Color.White);
        SetImageAspecMode(AspectRatioFitter.AspectMode.FitInParent);
        // Hide the required league and the price of the previous content. The panel shows the new ones.
        DisplayAsAvailable();
        // Must come after DisplayAsAvailable, which sets IsAvailable to true through Show.
        IsAvailable = isSelectable;
        _vipButton.SetActive(isVip);
    }

    /// <summary>
    /// The two parts are set together, so a later call replaces the earlier state. With either part
    /// shown, the item counts as unavailable.
    /// </summary>
    private void Show(bool league, bool price)
    {
        _leagueUnlockPart.SetActive(league);
        _leagueLockImage.Enabled = league;
        _purchasePart.SetActive(price);
        IsAvailable = !league && !price;
    }

    /// <summary>
    /// With no icon, the image stays disabled and the loader stays visible.
    /// </summary>
    private void ShowIcon(Texture? icon)
    {
        if (icon == null || _textureImage == null)
            return;
        _textureImage.Texture = icon;
        _textureImage.Enabled = true;
        HideLoaderImage();
    }
}
