namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

public enum StatCounterMode
{
    /// <summary>The performance index.</summary>
    PI = 0,
    Stat = 1,
}

/// <summary>Shows a stat as a number, and the effect of a change beside it.</summary>
public sealed class StatCounter : StatUIBase
{
    [Authored]
    internal Label? _statBaseText;

    [Authored]
    internal Label? _statBonusText;

    /// <summary>Its colour shows whether a change is an improvement.</summary>
    [Authored]
    internal Graphic? _statBaseValueBackground;

    /// <summary>Background of the text with the change.</summary>
    [Authored]
    internal SceneObject? _statBonusReadabilityGradient;

    [Authored]
    internal Graphic? _statIcon;

    [Authored]
    internal StatCounterMode _mode = StatCounterMode.Stat;

    [Authored]
    internal RnDPerformanceStat _stat = RnDPerformanceStat.Aero;

    [Authored]
    internal Color _neutralColor = Color.White;

    private int _base;
    private int _bonus;
    private int _basePI;
    private int _bonusPI;

    /// <summary>The value without a previewed change.</summary>
    public int BaseValue => _base;

    public override void Init()
    {
        base.Init();
        _base = 0;
        _bonus = 0;
        UpdateText();
    }

    public int GetStat(IPerformanceStats stats) => _mode == StatCounterMode.PI ? stats.VehiclePI : stats.GetStat(_stat);

    public override void SetBaseStats(IPerformanceStats baseStats)
    {
        _base = GetStat(baseStats);
        _basePI = baseStats.VehiclePI;
    }

    public override void SetBonusStats(IPerformanceStats bonusStats)
    {
        _bonus = GetStat(bonusStats);
        _bonusPI = bonusStats.VehiclePI;
    }

    public override void ApplyBaseStats(IPerformanceStats stats, float duration)
    {
        SetBaseStats(stats);
        UpdateText();
    }

    /// <summary>Shows a bonus immediately. It always replaces the previous one.</summary>
    public override void ApplyBonusStats(IPerformanceStats stats, bool additive, float duration)
    {
        SetBonusStats(stats);
        UpdateText();
    }

    public override void ResetBonusStats(float duration) => ApplyBonusStats(RuntimePerformanceStats.Zero(), additive: false, duration: 0f);

    private void UpdateText()
    {
        int total = _base + _bonus;
        int totalPI = _basePI + _bonusPI;
        if (_statBaseText != null)
            _statBaseText.Text = $"{total}";
        if (_statBonusText != null)
        {
            _statBonusText.SceneObject.SetActive(_bonus != 0);
            if (_statBonusReadabilityGradient != null)
                _statBonusReadabilityGradient.SetActive(_bonus != 0);
            if (_bonus != 0)
                _statBonusText.Text = _bonus > 0 ? $"+{_bonus}" : $"{_bonus}";
            if (_bonus > 0)
                _statBonusText.Color = _highStatColor;
            else if (_bonus < 0 && _palette is { } colors)
                _statBonusText.Color = colors.Bad;
        }
        if (_statBaseValueBackground != null && _palette is { } palette)
        {
            _statBaseValueBackground.Color =
                _bonus > 0 ? palette.Good
                : _bonus < 0 ? palette.Bad
                : _neutralColor;
        }
        if (_statIcon != null)
            _statIcon.Color = GetColor(totalPI == 0 ? EvenRatio : total / (float)totalPI);
    }
}
