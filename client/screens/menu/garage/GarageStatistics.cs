using System.Globalization;
using Vehicle;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>Compares the statistics of the displayed car with the player's own car.</summary>
public sealed class GarageStatistics : Component
{
    /// <summary>Filled fraction of the gauge for the worst car.</summary>
    private const float MinBarFill = 0.3f;

    /// <summary>From top to bottom: top speed, time to 100 km/h, braking distance from 100 km/h, and grip in fast corners.</summary>
    [Authored]
    internal GaugeCompare[] _gauges = [];

    /// <inheritdoc cref="_gauges"/>
    [Authored]
    internal TextAnimator[] _values = [];

    /// <summary>Names of the last three statistics, which contain a speed.</summary>
    [Authored]
    internal LocalizedRichText[] _speedNames = [];

    /// <summary>Speeds in km/h for the names in <see cref="_speedNames"/>.</summary>
    private static readonly int[] _speeds = [100, 100, 200];

    private List<float[]> _statistics = [];

    private static bool IsInMiles => GameTerms.PlayerSpeedUnit == SpeedUnit.MPH;

    /// <summary>Sets the range of the gauges to the best and worst values of these cars.</summary>
    public void Initialize(List<int> models) => _statistics = [.. models.Select(Read)];

    public void Show(int own, int shown)
    {
        float[] ownFigures = Read(own);
        float[] figures = Read(shown);
        for (int i = 0; i < _gauges.Length; i++)
            _gauges[i].SetStandardAndComparisonValues(Rate(i, ownFigures[i]), Rate(i, figures[i]), smooth: true);
        for (int i = 0; i < _values.Length; i++)
            _values[i].SetValueAnimated(figures[i]);
    }

    protected override void OnWake()
    {
        // Use a decimal point in all languages, like all other screens.
        _values[0].TextFromFloatFunction = static (speed, _) =>
            LocalizationTools.GetLocalizedSpeed((int)MathF.Round(speed), GameTerms.PlayerSpeedUnit, " ");
        _values[1].TextFromFloatFunction = static (time, _) => $"{time.ToString("0.00", CultureInfo.InvariantCulture)} s";
        _values[2].TextFromFloatFunction = static (way, _) =>
            IsInMiles ? $"{LocalizationTools.ToFeet(way)} ft" : $"{way.ToString("0.0", CultureInfo.InvariantCulture)} m";
        _values[3].TextFromFloatFunction = static (grip, _) => $"{grip.ToString("0.0", CultureInfo.InvariantCulture)} g";
    }

    protected override void OnEnable()
    {
        if (GameManager.TryGetInstance?.PlayerProfile is { } player)
            player.PreferencesProfile.SpeedUnitChangedEvent += OnSpeedUnitChanged;
        NameSpeeds();
    }

    protected override void OnDisable()
    {
        if (GameManager.TryGetInstance?.PlayerProfile is { } player)
            player.PreferencesProfile.SpeedUnitChangedEvent -= OnSpeedUnitChanged;
    }

    private void OnSpeedUnitChanged(SpeedUnit unit)
    {
        NameSpeeds();
        foreach (TextAnimator value in _values)
            value.SetValue(value.Value);
    }

    private void NameSpeeds()
    {
        for (int i = 0; i < _speedNames.Length; i++)
        {
            _speedNames[i]
                .AddReplacementString("%%speed%%", LocalizationTools.GetLocalizedSpeed(_speeds[i], GameTerms.PlayerSpeedUnit, " "));
        }
    }

    private static float[] Read(int model) =>
        DatabaseManager.TryGetInstance?.GetCatalog<Catalog>()?.FindModelDescription(model)?.GameplayDescription is { } car
            ? [car.MinSpeed, car.MinAcceleration, car.MinBrake, car.MinAgility]
            : [0f, 0f, 0f, 0f];

    private float Rate(int figure, float value)
    {
        float least = float.MaxValue;
        float most = float.MinValue;
        foreach (float[] car in _statistics)
        {
            least = MathF.Min(least, car[figure]);
            most = MathF.Max(most, car[figure]);
        }
        if (most <= least)
            return 1f;
        // Lower times and distances are better.
        bool isLessBetter = figure is 1 or 2;
        return Maths.Lerp(MinBarFill, 1f, isLessBetter ? (most - value) / (most - least) : (value - least) / (most - least));
    }
}
