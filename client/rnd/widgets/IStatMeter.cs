using System.Collections;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Shows a stat as a bar. A section in another colour shows how the stat would change.</summary>
public abstract class IStatMeter : IStatUI
{
    [Authored]
    internal Image? _baseMeter;

    [Authored]
    internal Image? _bonusMeter;

    private readonly Dictionary<Image, Routine> _currentAnimations = [];

    public int Base { get; private set; }
    public int Bonus { get; private set; }

    /// <summary>Value of a full bar.</summary>
    public abstract float MaxValue { get; }

    public abstract int GetStat(IPerformanceStats stats);
    public abstract float GetFillAmount(Image image);
    public abstract void SetFillAmount(Image image, float amount);
    public abstract void UpdateTextValues();

    public override void Init()
    {
        UpdateMeter(0, _baseMeter, duration: 0f);
        UpdateMeter(0, _bonusMeter, duration: 0f);
        if (_bonusMeter != null && _palette is { } colors)
            _bonusMeter.Color = colors.Accent;
    }

    public override void SetBaseStats(IPerformanceStats baseStats) => Base = GetStat(baseStats);

    public override void SetBonusStats(IPerformanceStats bonusStats) => Bonus = GetStat(bonusStats);

    public override void ApplyBaseStats(IPerformanceStats stats, float duration)
    {
        SetBaseStats(stats);
        UpdateMeter(Base, _baseMeter, duration);
        UpdateTextValues();
    }

    public override void ApplyBonusStats(IPerformanceStats stats, bool additive, float duration)
    {
        SetBonusStats(stats);
        if (Bonus < 0)
            SetToMalusMode();
        else
            SetToBonusMode();
        if (additive)
        {
            if (Base + Bonus > MaxValue)
                Bonus = (int)MaxValue - Base;
            UpdateMeter(Base + Bonus, _bonusMeter, duration);
        }
        else
        {
            UpdateMeter(Base - Bonus, _baseMeter, duration);
            UpdateMeter(Base, _bonusMeter, duration);
        }
        UpdateTextValues();
    }

    public override void ResetBonusStats(float duration)
    {
        Bonus = 0;
        UpdateMeter(Base, _baseMeter, duration);
        UpdateMeter(0, _bonusMeter, duration);
        UpdateTextValues();
    }

    /// <summary>Draws the bonus behind the base.</summary>
    public void SetToBonusMode()
    {
        if (_bonusMeter != null)
            _bonusMeter.Transform.SetAsFirstSibling();
        if (_palette is { } colors)
            SetColors(colors.Accent, colors.Good);
    }

    /// <summary>Draws the lower new value in front of the current one.</summary>
    public void SetToMalusMode()
    {
        if (_bonusMeter != null)
            _bonusMeter.Transform.SetAsLastSibling();
        if (_palette is { } colors)
            SetColors(colors.Bad, colors.Accent);
    }

    public void UpdateMeter(int value, Image? meter, float duration)
    {
        if (meter == null)
            return;
        if (duration > 0f && IsActiveAndEnabled)
        {
            UpdateMeterOverTime(value, meter, duration);
            return;
        }
        StopAnimation(meter);
        SetFillAmount(meter, value / MaxValue);
        // The animation does this at its end, but inactive bars aren't animated.
        if (duration > 0f)
            HideEmptyBonus();
    }

    public void UpdateMeterOverTime(int value, Image meter, float duration)
    {
        StopAnimation(meter);
        _currentAnimations[meter] = StartRoutine(Fill(meter, value / MaxValue, duration));
    }

    protected override void OnDestroy()
    {
        foreach (Routine animation in _currentAnimations.Values)
            StopRoutine(animation);
        _currentAnimations.Clear();
    }

    private void SetColors(Color baseColor, Color bonusColor)
    {
        if (_baseMeter != null)
            _baseMeter.Color = baseColor;
        if (_bonusMeter != null)
            _bonusMeter.Color = bonusColor;
    }

    private void StopAnimation(Image meter)
    {
        if (_currentAnimations.Remove(meter, out Routine? running))
            StopRoutine(running);
    }

    private IEnumerator Fill(Image meter, float target, float duration)
    {
        float start = GetFillAmount(meter);
        // The bonus grows from the end of the base.
        if (meter == _bonusMeter && _baseMeter != null)
            start = Math.Max(start, GetFillAmount(_baseMeter));
        for (float time = 0f; ; time += Clock.FrameTime)
        {
            SetFillAmount(meter, Maths.Lerp(start, target, Maths.Clamp01(time / duration)));
            if (time >= duration)
                break;
            yield return null;
        }
        _currentAnimations.Remove(meter);
        HideEmptyBonus();
    }

    private void HideEmptyBonus()
    {
        if (Bonus == 0 && _bonusMeter != null)
            SetFillAmount(_bonusMeter, 0f);
    }
}
