namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Shows a stat as a fraction of its maximum.</summary>
public sealed class StatBar : IStatMeter
{
    /// <summary>The background of <see cref="_bonusValueText"/>, which shows how much the stat would change.</summary>
    [Authored]
    internal Image? _bonusValueContainer;

    [Authored]
    internal Label? _baseValueText;

    [Authored]
    internal Label? _bonusValueText;

    [Authored]
    internal Label? _totalValueText;

    [Authored]
    internal RnDPerformanceStat _category = RnDPerformanceStat.Aero;

    public RnDPerformanceStat Category
    {
        get => _category;
        set => _category = value;
    }

    public override float MaxValue => RnDHelpers.REAL_MAX_STAT_VALUE;

    public override void Init()
    {
        base.Init();
        if (_bonusValueText != null && _palette is { } colors)
            _bonusValueText.Color = colors.Accent;
    }

    public override int GetStat(IPerformanceStats stats) => stats.GetStat(_category);

    public override float GetFillAmount(Image image) => image.UiRect.AnchorMax.X;

    public override void SetFillAmount(Image image, float amount)
    {
        UiRect rect = image.UiRect;
        rect.AnchorMax = new Vector2(MathF.Max(amount, 0f), rect.AnchorMax.Y);
        rect.OffsetMin = Vector2.Zero;
        rect.OffsetMax = Vector2.Zero;
    }

    public override void UpdateTextValues()
    {
        if (_bonusValueText != null)
        {
            _bonusValueText.SceneObject.SetActive(Bonus != 0);
            if (Bonus != 0)
                _bonusValueText.Text = Bonus > 0 ? $"+{Bonus}" : $"{Bonus}";
            if (Bonus != 0 && _palette is { } palette)
                _bonusValueText.Color = Bonus > 0 ? palette.Accent : palette.LightBad;
        }
        if (_bonusValueContainer != null && _palette is { } colors)
        {
            _bonusValueContainer.Color =
                Bonus > 0 ? colors.Good
                : Bonus < 0 ? colors.Bad
                : colors.MediumGrey;
        }
        if (_baseValueText != null)
            _baseValueText.Text = $"{Base}";
        if (_totalValueText != null)
            _totalValueText.Text = $"{Base + Bonus}";
    }
}
