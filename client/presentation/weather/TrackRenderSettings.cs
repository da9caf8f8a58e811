using Zorvik.Rendering;

namespace Zorvik.Racing.Rendering;

/// <summary>The appearance of a track, including its weather.</summary>
public sealed class TrackRenderSettings : RenderSettings
{
    [Authored]
    internal WeatherManager _weatherManager = new();

    public WeatherManager WeatherManager
    {
        get => _weatherManager;
        set => _weatherManager = value;
    }

    public override void ApplySettings()
    {
        base.ApplySettings();
        _weatherManager.ApplyWeather();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _weatherManager.DisableWeather();
    }
}
