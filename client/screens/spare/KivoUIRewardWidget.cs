namespace Zorvik.Kivo.Race.UI;

/// <summary>A row of rewards.</summary>
public sealed class KivoUIRewardWidget : Component
{
    [Authored]
    internal HorizontalLayout _grid = null!;

    [Authored]
    internal KivoUIRewardWidgetItem _rewardItemTemplate = null!;

    private readonly List<KivoUIRewardWidgetItem> _rewardItems = [];

    /// <summary>Hides the template. Items that are already in the row stay there.</summary>
    public void Init()
    {
        _rewardItemTemplate.SceneObject.SetActive(false);
        _rewardItems.Clear();
    }

    /// <param name="extra">Shown instead of the amount, unless it is empty.</param>
    public KivoUIRewardWidgetItem AddRewardItem(Sprite? sprite, int quantity, string extra)
    {
        KivoUIRewardWidgetItem item = AddRewardItem();
        item.Setup(sprite, quantity, extra);
        item.SceneObject.SetActive(true);
        return item;
    }

    /// <summary>Returns an inactive item that the caller has to fill and activate.</summary>
    public KivoUIRewardWidgetItem AddRewardItem()
    {
        KivoUIRewardWidgetItem item = Clone(_rewardItemTemplate, _grid.Transform);
        _rewardItems.Add(item);
        return item;
    }
}

/// <summary>The icon of a reward, with its amount or a text.</summary>
public sealed class KivoUIRewardWidgetItem : Component
{
    [Authored]
    internal Image _rewardIcon = null!;

    [Authored]
    internal Label _rewardValueText = null!;

    [Authored]
    internal Label _rewardExtraText = null!;

    public Image RewardIcon => _rewardIcon;
    public Label RewardValueText => _rewardValueText;

    public void Setup(Sprite? sprite, int quantity, string extra)
    {
        _rewardIcon.Sprite = sprite;
        if (extra.Length == 0)
            SetRewardAmount(quantity);
        else
            SetRewardCategory(extra);
    }

    public void SetRewardAmount(int value)
    {
        _rewardExtraText.SceneObject.SetActive(false);
        _rewardValueText.Text = value > 0 ? $"+{value}" : $"{value}";
    }

    public void SetRewardCategory(string category)
    {
        _rewardValueText.SceneObject.SetActive(false);
        _rewardExtraText.Text = category;
    }
}
