using Purchase;
using Zorvik.Common;
using Zorvik.UI;

namespace Zorvik.Kivo.UI;

/// <summary>Shows liveries, stickers, helmets and cars, one at a time.</summary>
public sealed class ItemRewardFeedback : IRewardFeedback
{
    public const string REVEAL_ANIMATION_NAME = "reveal";
    public const string CLOSE_ANIMATION_NAME = "close";

    // `_iconLiveryItem` is wide and shows liveries and cars. `_iconItem` shows all other items.
    [Authored]
    internal Image _iconLiveryItem = null!;

    [Authored]
    internal Image _iconItem = null!;

    /// <summary>Shown while the image is loading.</summary>
    [Authored]
    internal SceneObject? _loadingIcon;

    [Authored]
    internal LocalizedRichText _itemName = null!;

    [Authored]
    internal ClipPlayer _animation = null!;

    /// <summary>Calls <see cref="IRewardFeedback.OnRevealedItem"/> at its end.</summary>
    [Authored]
    internal AnimationClip _revealAnimation = null!;

    /// <summary>Calls <see cref="IRewardFeedback.OnClose"/> at its end.</summary>
    [Authored]
    internal AnimationClip _closeAnimation = null!;

    private readonly List<ItemDescription> _itemsRewarded = [];
    private PurchaseType _itemType = PurchaseType.Count;

    /// <summary>Path of the image that is loading.</summary>
    private string? _loadingPath;

    public override bool HasReward => _itemsRewarded.Count > 0;

    public void AddReward(ItemDescription itemDescription) => _itemsRewarded.Add(itemDescription);

    /// <summary>Shows the first queued item. There must be one.</summary>
    /// <param name="callback">Called when the player has closed it.</param>
    public void DisplayReward(Action? callback)
    {
        ItemDescription item = _itemsRewarded[0];
        _itemsRewarded.RemoveAt(0);
        _callback = callback;
        if (_loadingPath is not null)
            OnIconPreviewLoaded(null, _loadingPath);
        _itemType = item.Type;
        string? path = RewardPictures.FindPath(item.Type, item.UniqueID, out string titleUID);
        if (KivoRewardFeedbackManager.GetItemLocalizedTitleUID(item.Type, titleUID) is { Length: > 0 } title)
            _itemName.SetUniqueId(title);
        // Don't show the previous item's image if this one has none.
        _iconItem.Enabled = _iconLiveryItem.Enabled = false;
        _loadingIcon?.SetActive(path is not null);
        if (path is not null)
            LoadIcon(path);
        Show();
        Play(REVEAL_ANIMATION_NAME);
    }

    /// <summary>Bound to the close button.</summary>
    public void OnCloseClick()
    {
        if (IsActive)
            Play(CLOSE_ANIMATION_NAME);
    }

    public override void OnEquipClick() => OnCloseClick();

    protected override void OnWake()
    {
        base.OnWake();
        if (_animation[REVEAL_ANIMATION_NAME] is null)
            _animation.AddClip(_revealAnimation, REVEAL_ANIMATION_NAME);
        if (_animation[CLOSE_ANIMATION_NAME] is null)
            _animation.AddClip(_closeAnimation, CLOSE_ANIMATION_NAME);
    }

    protected override void OnDestroy()
    {
        _itemsRewarded.Clear();
        _loadingPath = null;
        base.OnDestroy();
    }

    private void LoadIcon(string path)
    {
        _loadingPath = path;
        SpriteLoaderHelper.LoadAsyncSprite(path, sprite => OnIconPreviewLoaded(sprite, path), PriorityLoad.Instant);
    }

    /// <param name="sprite">null if the next item is shown before the image has been loaded.</param>
    private void OnIconPreviewLoaded(Sprite? sprite, string path)
    {
        if (path != _loadingPath)
            return;
        _loadingPath = null;
        if (sprite is null)
        {
            Logger.LogError(nameof(ItemRewardFeedback), $"Interrupt or error loading resource for {_itemType}");
            return;
        }
        _loadingIcon?.SetActive(false);
        bool isWide = _itemType is PurchaseType.Livery or PurchaseType.Vehicle;
        _iconLiveryItem.Enabled = isWide;
        _iconItem.Enabled = !isWide;
        (isWide ? _iconLiveryItem : _iconItem).Sprite = sprite;
    }

    private void Play(string clip)
    {
        _animation.Stop();
        _animation.Play(clip);
    }
}
