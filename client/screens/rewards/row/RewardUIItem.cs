using Zorvik.Common;
using Zorvik.UI;

namespace Zorvik.Kivo.UI;

/// <summary>One of the things in a row of rewards: a picture over a few words.</summary>
public sealed partial class RewardUIItem : Component
{
    [Authored] internal RewardUIType _rewardUIType;
    [Authored(Optional = true)] internal Label? _rewardTitle;

    /// <summary>The icon belongs to the item's kind. The image shows the very thing.</summary>
    [Authored(Optional = true)] internal Image? _rewardIcon, _rewardImage, _backgroundImage;

    /// <summary>There for who has the pass that multiplies the reward.</summary>
    [Authored(Optional = true)] internal SceneObject? _eventPassStamp;
    [Authored(Optional = true)] internal Label? _eventPassStampFactorPassValue;

    private string? _lastResourcePath;
    private Action<RewardUIItem>? _loadingCallback;

    public RewardUIType RewardUIType => _rewardUIType;
    public Image? BackgroundImage => _backgroundImage != null ? _backgroundImage : null;

    public void SetTitle(string text)
    {
        if (_rewardTitle != null) _rewardTitle.Text = text;
    }

    public void SetImage(Sprite picture) => Show(_rewardImage, picture);
    public void SetSprite(Sprite sprite) => Show(_rewardIcon, sprite);

    public void SetBackground(Sprite sprite)
    {
        if (_backgroundImage != null) _backgroundImage.Sprite = sprite;
    }

    public void SetEventPassStamp(bool isOwnedAndPresent, float factor)
    {
        _eventPassStamp?.SetActive(isOwnedAndPresent);
        if (_eventPassStampFactorPassValue != null) _eventPassStampFactorPassValue.Text = $"{factor}";
    }

    /// <summary>A picture that is on its way doesn't come any more.</summary>
    public void HideImage()
    {
        (_lastResourcePath, _loadingCallback) = (null, null);
        if (_rewardImage != null) _rewardImage.Enabled = false;
    }

    /// <param name="loadingCallback">Hears once of the picture that was asked for last, and never of one that can't be loaded.</param>
    public void LoadImage(string? path, Action<RewardUIItem>? loadingCallback)
    {
        (_lastResourcePath, _loadingCallback) = (path, loadingCallback);
        if (path is not null) SpriteLoaderHelper.LoadAsyncSprite(path, sprite => OnLoaded(path, sprite), PriorityLoad.High);
    }

    public void Show() => SetActive(true);
    public void Hide() => SetActive(false);

    /// <summary>Place of the item among others that overlap.</summary>
    public void InitializeCanvas(int depth)
    {
        if (GetComponent<Canvas>() is { } canvas) canvas.SortingOrder = depth;
        else Logger.Log(nameof(RewardUIItem), "Something wrong appears when trying to get Canvas, Abort!");
    }

    /// <param name="width">Below 0 it stays as it is, like the height.</param>
    public void SetPreferedSize(float width, float height)
    {
        LayoutElement layout = GetComponent<LayoutElement>() ?? SceneObject.AddComponent<LayoutElement>();
        layout.PreferredSize = new Vector2(width >= 0f ? width : layout.PreferredSize.X, height >= 0f ? height : layout.PreferredSize.Y);
    }

    protected override void OnDestroy() => (_lastResourcePath, _loadingCallback) = (null, null);

    private static void Show(Image? image, Sprite sprite)
    {
        if (image != null) (image.Sprite, image.Enabled) = (sprite, true);
    }

    private void OnLoaded(string path, Sprite sprite)
    {
        if (path != _lastResourcePath) return;
        SetImage(sprite);
        Action<RewardUIItem>? callback = _loadingCallback;
        _loadingCallback = null;
        callback.Alive?.Invoke(this);
    }

    private void SetActive(bool isShown)
    {
        SceneObject.SetActive(isShown);
        if (_rewardTitle != null) _rewardTitle.SceneObject.SetActive(isShown);
    }
}
