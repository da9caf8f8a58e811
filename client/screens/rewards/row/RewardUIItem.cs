using Zorvik.Common;
using Zorvik.UI;

namespace Zorvik.Kivo.UI;

/// <summary>An item in a row of rewards: an image with a short text below.</summary>
public sealed class RewardUIItem : Component
{
    private const string IconName = "RewardIcon";
    private const string TextsName = "TextsRoot";

    [Authored]
    internal RewardUIType _rewardUIType;

    [Authored]
    internal Label? _rewardTitle;

    // The icon represents the type, the image the specific item.
    [Authored]
    internal Image? _rewardIcon;

    [Authored]
    internal Image? _rewardImage;

    [Authored]
    internal Image? _backgroundImage;

    /// <summary>Shown if the player has the pass that multiplies the reward.</summary>
    [Authored]
    internal SceneObject? _eventPassStamp;

    [Authored]
    internal Label? _eventPassStampFactorPassValue;

    /// <summary>Whether the icon has a custom position.</summary>
    [Authored]
    internal bool _rewardIconOverridden;

    [Authored]
    internal UiRect? _textsRectTransform;

    private string? _lastResourcePath;
    private Action<RewardUIItem>? _loadingCallback;

    public RewardUIType RewardUIType => _rewardUIType;
    public Image? BackgroundImage => _backgroundImage.Alive;

    public void SetTitle(string text)
    {
        if (_rewardTitle != null)
            _rewardTitle.Text = text;
    }

    public void SetImage(Sprite picture) => Show(_rewardImage, picture);

    public void SetSprite(Sprite sprite) => Show(_rewardIcon, sprite);

    public void SetBackground(Sprite sprite)
    {
        if (_backgroundImage != null)
            _backgroundImage.Sprite = sprite;
    }

    public void SetEventPassStamp(bool isOwnedAndPresent, float factor)
    {
        _eventPassStamp?.SetActive(isOwnedAndPresent);
        if (_eventPassStampFactorPassValue != null)
            _eventPassStampFactorPassValue.Text = $"{factor}";
    }

    /// <summary>Hides the image and cancels its loading.</summary>
    public void HideImage()
    {
        _lastResourcePath = null;
        _loadingCallback = null;
        if (_rewardImage != null)
            _rewardImage.Enabled = false;
    }

    /// <param name="loadingCallback">Called when the image has been loaded, unless another image has been requested since.</param>
    public void LoadImage(string? path, Action<RewardUIItem>? loadingCallback)
    {
        _lastResourcePath = path;
        _loadingCallback = loadingCallback;
        if (path is not null)
            SpriteLoaderHelper.LoadAsyncSprite(path, sprite => OnLoaded(path, sprite), PriorityLoad.High);
    }

    public void Show() => SetActive(true);

    public void Hide() => SetActive(false);

    /// <summary>Sets the sorting order among overlapping items.</summary>
    public void InitializeCanvas(int depth)
    {
        if (GetComponent<Canvas>() is { } canvas)
            canvas.SortingOrder = depth;
        else
            Logger.Log(nameof(RewardUIItem), "Something wrong appears when trying to get Canvas, Abort!");
    }

    /// <param name="width">A negative width or height leaves the current one.</param>
    public void SetPreferedSize(float width, float height)
    {
        LayoutElement layout = GetComponent<LayoutElement>() ?? SceneObject.AddComponent<LayoutElement>();
        layout.PreferredSize = new Vector2(width >= 0f ? width : layout.PreferredSize.X, height >= 0f ? height : layout.PreferredSize.Y);
    }

    // The next three methods give a new item its default layout. The game doesn't call them.

    /// <summary>Creates the parent of the texts, in a strip above the lower edge.</summary>
    public void CreateTextRootElement()
    {
        if (_textsRectTransform != null)
            return;
        var root = new SceneObject(TextsName).AddComponent<UiRect>();
        root.SetParent(Transform, keepWorldPlace: false);
        root.SetAsFirstSibling();
        root.AnchorMin = Vector2.Zero;
        root.AnchorMax = new Vector2(1f, 0f);
        root.Pivot = new Vector2(1f, 0f);
        root.AnchoredPosition = new Vector2(0f, 320f);
        root.SizeDelta = new Vector2(-100f, 180f);
        _textsRectTransform = root;
    }

    public void GetGraphicElement()
    {
        if (_rewardIcon != null)
            return;
        if (Transform.Find(IconName)?.GetComponent<Image>() is not { } icon)
        {
            Logger.Log(nameof(RewardUIItem), $"Can't find {IconName} in {Name}");
            return;
        }
        _rewardIcon = icon;
        Logger.Log(nameof(RewardUIItem), $"Found {icon.Name}");
    }

    public void SetDefaultIconPosition()
    {
        if (_rewardIconOverridden)
        {
            Logger.Log(nameof(RewardUIItem), $"{Name} icon position is overridden, do nothing");
            return;
        }
        if (_rewardIcon == null)
            return;
        UiRect place = _rewardIcon.UiRect;
        place.AnchorMin = Vector2.Zero;
        place.AnchorMax = new Vector2(1f, 0f);
        place.Pivot = new Vector2(0.5f, 0f);
        place.AnchoredPosition = new Vector2(0f, 33f);
        place.SizeDelta = new Vector2(0f, 275f);
    }

    protected override void OnDestroy()
    {
        _lastResourcePath = null;
        _loadingCallback = null;
    }

    private static void Show(Image? image, Sprite sprite)
    {
        if (image != null)
        {
            image.Sprite = sprite;
            image.Enabled = true;
        }
    }

    private void OnLoaded(string path, Sprite sprite)
    {
        if (path != _lastResourcePath)
            return;
        SetImage(sprite);
        Action<RewardUIItem>? callback = _loadingCallback;
        _loadingCallback = null;
        callback.Alive?.Invoke(this);
    }

    private void SetActive(bool isShown)
    {
        SceneObject.SetActive(isShown);
        if (_rewardTitle != null)
            _rewardTitle.SceneObject.SetActive(isShown);
    }
}
