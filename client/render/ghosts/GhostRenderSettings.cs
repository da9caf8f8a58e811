namespace Zorvik.Racing.Rendering;

/// <summary>How a ghost's solidity grows with its distance: the higher, the sooner.</summary>
public enum GhostFadeMode
{
    Linear = 0,
    Cubic = 1,
    Quartic = 2,
    Quintic = 3,
}

/// <summary>From where on ghosts are seen, in metres from whom they must not disturb, and in seconds how fast they change.</summary>
[Storable]
public sealed class GhostRenderSettings
{
    [Authored] internal float _nearInvisibleDistance = 3f;
    [Authored] internal float _farOpaqueDistance = 10f;
    [Authored] internal float _transitionTime = 0.5f;
    [Authored] internal GhostFadeMode _ghostFade = GhostFadeMode.Cubic;

    public float NearInvisibleDistance { get => _nearInvisibleDistance; set => _nearInvisibleDistance = value; }
    public float FarOpaqueDistance { get => _farOpaqueDistance; set => _farOpaqueDistance = value; }
    public float TransitionTime { get => _transitionTime; set => _transitionTime = value; }
    public GhostFadeMode GhostFade { get => _ghostFade; set => _ghostFade = value; }
}
