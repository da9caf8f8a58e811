namespace Zorvik.Racing.Rendering;

/// <summary>How a ghost's opacity grows with its distance from the player's car.</summary>
public enum GhostFadeMode
{
    Linear = 0,
    Cubic = 1,
    Quartic = 2,
    Quintic = 3,
}

/// <summary>How ghosts fade in as they move away from the player's car. Distances are in metres, durations in seconds.</summary>
[Storable]
public sealed class GhostRenderSettings
{
    [Authored]
    internal float _nearInvisibleDistance = 3f;

    [Authored]
    internal float _farOpaqueDistance = 10f;

    [Authored]
    internal float _transitionTime = 0.5f;

    [Authored]
    internal GhostFadeMode _ghostFade = GhostFadeMode.Cubic;

    public float NearInvisibleDistance
    {
        get => _nearInvisibleDistance;
        set => _nearInvisibleDistance = value;
    }

    public float FarOpaqueDistance
    {
        get => _farOpaqueDistance;
        set => _farOpaqueDistance = value;
    }

    public float TransitionTime
    {
        get => _transitionTime;
        set => _transitionTime = value;
    }

    public GhostFadeMode GhostFade
    {
        get => _ghostFade;
        set => _ghostFade = value;
    }
}
