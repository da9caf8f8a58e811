using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>A small card of a part at its first level, for the shop.</summary>
public sealed class PerformancePartUILite : RnDUIComponent
{
    private const string RarityPlaceholder = "%%rarity%%";

    [Authored]
    internal Image _icon = null!;

    [Authored]
    internal List<Image> _toColorByRarity = [];

    [Authored]
    internal Label _title = null!;

    [Authored]
    internal Label? _categoryText;

    [Authored]
    internal Label? _costText;

    [Authored]
    internal Label? _vehiclePI;

    [Authored]
    internal LocalizedRichText? _rarityText;

    [Authored]
    internal List<PerformancePartUI.Stat> _stats = [];

    public void Init(PerformancePartDescription desc)
    {
        Color color = _palette?.GetRarityColor(desc.Rarity) ?? Color.White;
        float alpha = color.A;
        foreach (Image image in _toColorByRarity)
        {
            alpha = image.Color.A;
            image.Color = color.WithAlpha(alpha);
        }
        if (_rarityText != null)
        {
            _rarityText.AddReplacementString(RarityPlaceholder, RnDHelpers.GetRarityLocalization(desc.Rarity));
            if (_rarityText.Label is { } words)
                words.Color = color.WithAlpha(alpha);
            if (_categoryText != null)
                _categoryText.Text = RnDHelpers.GetCategoryLocalization(desc.Category);
        }
        LoadIcon(desc.SpriteBundlePath);
        _title.Text = desc.Name;
        var part = new PerformancePart(desc.UniqueID, level: 1);
        UpdateStats(part, _stats);
        if (_vehiclePI != null)
            _vehiclePI.Text = $"{part.CurrentStats.VehiclePI}";
        if (_costText != null)
            _costText.Text = $"{desc.Cost}";
    }

    public void UpdateStats(PerformancePart? part, IReadOnlyList<PerformancePartUI.Stat> stats)
    {
        if (part is null)
            return;
        foreach (PerformancePartUI.Stat row in stats)
            row.SceneObject.SetActive(false);
        Color color = part.IsLegendary && _palette is { } colors ? colors.LegendaryRarity : Color.White;
        int shown = 0;
        for (RnDPerformanceStat stat = RnDPerformanceStat.Power; stat < RnDPerformanceStat.Starter && shown < stats.Count; stat++)
        {
            if (part.CurrentStats[stat] == 0)
                continue;
            PerformancePartUI.Stat row = stats[shown++];
            row.SceneObject.SetActive(true);
            row.Label.Text = RnDHelpers.GetPerformanceStatLocalization(stat);
            row.Value.Text = $"+{part.CurrentStats[stat]}";
            row.Label.Color = color;
            row.Value.Color = color;
        }
    }

    public void LoadIcon(string path)
    {
        _icon.Sprite = RnDIconCache.TryGetInstance?.GetPerformancePartIcon(path);
        _icon.Enabled = _icon.Sprite is not null;
    }
}
