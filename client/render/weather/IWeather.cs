using Vehicle;

namespace Zorvik.Racing.Rendering;

/// <summary>What the weather does to a track, and to the cars on it.</summary>
public abstract class IWeather : DataAsset
{
    public abstract void Apply();
    public abstract void ApplyWeatherOnActor(Actor actor);
    public abstract void Disable();
}

/// <summary>A dry road under an open sky.</summary>
public sealed class ClearWeather : IWeather
{
    public override void Apply()
    {
    }

    public override void ApplyWeatherOnActor(Actor actor)
    {
    }

    public override void Disable()
    {
    }
}
