namespace Zorvik.TrackNetwork;

/// <summary>The positions at which light is measured during baking.</summary>
public sealed class LightProbeGroup : Engine.Component
{
    [Authored]
    internal Vector3[] _probePositions = [];

    public Vector3[] ProbePositions
    {
        get => _probePositions;
        set => _probePositions = value;
    }
}
