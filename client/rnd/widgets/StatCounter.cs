namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

public enum StatCounterMode
{
    /// <summary>All points together.</summary>
    PI = 0,
    Stat = 1,
}

/// <summary>Points as a number, and what a change would bring beside it.</summary>
public sealed class StatCounter : StatUIBase
{
    [Authored(Optional = true)] internal Label? _statBaseText, _statBonusText;

    /// <summary>Says by its colour whether a change is for the better.</summary>
    [Authored(Optional = true)] internal Graphic? _statBaseValueBackground;

    /// <summary>Behind the change.</summary>
    [Authored(Optional = true)] internal SceneObject? _statBonusReadabilityGradient;
    [Authored(Optional = true)] internal Graphic? _statIcon;
    [Authored] internal StatCounterMode _mode = StatCounterMode.Stat;
    [Authored] internal RnDPerformanceStat _stat = RnDPerformanceStat.Aero;
    [Authored] internal Color _neutralColor = Color.White;

    private int _base, _bonus, _basePI, _bonusPI;

    /// <summary>Without what a change would bring.</summary>
    public int BaseValue => _base;

    public override void Init()
    {
        base.Init();
        (_base, _bonus) = (0, 0);
        UpdateText();
    }

    public int GetStat(IPerformanceStats stats) => _mode == StatCounterMode.PI ? stats.VehiclePI : stats.GetStat(_stat);

    public override void SetBaseStats(IPerformanceStats baseStats) => (_base, _basePI) = (GetStat(baseStats), baseStats.VehiclePI);
    public override void SetBonusStats(IPerformanceStats bonusStats) => (_bonus, _bonusPI) = (GetStat(bonusStats), bonusStats.VehiclePI);

    public override void ApplyBaseStats(IPerformanceStats stats, float duration)
    {
        SetBaseStats(stats);
        UpdateText();
    }

    /// <summary>In the place of the last one, whatever is asked for.</summary>
    public override void ApplyBonusStats(IPerformanceStats stats, bool additive, float duration)
    {
        SetBonusStats(stats);
        UpdateText();
    }

    public override void ResetBonusStats(float duration) => ApplyBonusStats(RuntimePerformanceStats.Zero(), additive: false, duration: 0f);

    private void UpdateText()
    {
        int total = _base + _bonus, totalPI = _basePI + _bonusPI;
        if (_statBaseText != null) _statBaseText.Text = $"{total}";
        if (_statBonusText != null)
        {
            _statBonusText.SceneObject.SetActive(_bonus != 0);
            if (_statBonusReadabilityGradient != null) _statBonusReadabilityGradient.SetActive(_bonus != 0);
            if (_bonus != 0) _statBonusText.Text = _bonus > 0 ? $"+{_bonus}" : $"{_bonus}";
            if (_bonus > 0) _statBonusText.Color = _highStatColor;
            else if (_bonus < 0 && _palette is { } colors) _statBonusText.Color = colors.Bad;
        }
        if (_statBaseValueBackground != null && _palette is { } palette)
            _statBaseValueBackground.Color = _bonus > 0 ? palette.Good : _bonus < 0 ? palette.Bad : _neutralColor;
        if (_statIcon != null) _statIcon.Color = ColorOf(totalPI == 0 ? EvenRatio : total / (float)totalPI);
    }
}
