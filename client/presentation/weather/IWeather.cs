using Vehicle;

namespace Zorvik.Racing.Rendering;

/// <summary>The effect of the weather on a track and the cars on it.</summary>
public abstract class IWeather : DataAsset
{
    public abstract void Apply();
    public abstract void ApplyWeatherOnActor(Actor actor);
    public abstract void Disable();
}

/// <summary>Dry weather, which changes nothing.</summary>
public sealed class ClearWeather : IWeather
{
    public override void Apply() { }

    public override void ApplyWeatherOnActor(Actor actor) { }

    public override void Disable() { }
}
