namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>The back of a large card. Shows only the part's category and rarity.</summary>
public sealed class PartBackDisplayer : Component
{
    [Authored]
    internal Label _partCategoryLabel = null!;

    [Authored]
    internal Image[] _toColorByRarity = [];

    public void Init(PerformancePartDescription desc) => _partCategoryLabel.Text = RnDHelpers.GetCategoryLocalization(desc.Category);

    public void InitColors(Color color)
    {
        foreach (Image image in _toColorByRarity)
            image.Color = color.WithAlpha(image.Color.A);
    }
}
