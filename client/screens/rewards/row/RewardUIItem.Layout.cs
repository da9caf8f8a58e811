namespace Zorvik.Kivo.UI;

// Gives a new item its default layout. The game doesn't call these methods.
public sealed partial class RewardUIItem
{
    private const string IconName = "RewardIcon";
    private const string TextsName = "TextsRoot";

    /// <summary>Whether the icon has a custom position.</summary>
    [Authored]
    internal bool _rewardIconOverridden;

    [Authored]
    internal UiRect? _textsRectTransform;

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
}
