namespace Zorvik.Racing.Rendering;

/// <summary>Contains a track's weather, if it has any.</summary>
[Storable]
public sealed class WeatherManager
{
    [Authored]
    internal IWeather? _weather;

    public IWeather? Weather
    {
        get => _weather.Alive;
        set => _weather = value;
    }

    public void ApplyWeather() => Weather?.Apply();

    public void DisableWeather() => Weather?.Disable();
}
