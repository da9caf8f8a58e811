namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Shows the performance index of a car.</summary>
public sealed class StatGauge : IStatMeter
{
    [Authored]
    internal Label _value = null!;

    public override float MaxValue => RnDHelpers.REAL_MAX_VEHICLE_PI;

    public override int GetStat(IPerformanceStats stats) => stats.VehiclePI;

    public override float GetFillAmount(Image image) => image.FillAmount;

    public override void SetFillAmount(Image image, float amount) => image.FillAmount = amount;

    public override void UpdateTextValues()
    {
        _value.Text = $"{Base + Bonus}";
        if (_palette is { } colors)
        {
            _value.Color =
                Bonus > 0 ? colors.Accent
                : Bonus < 0 ? colors.Bad
                : Color.White;
        }
    }
}
