namespace Zorvik.TrackNetwork;

/// <summary>Points at which the light is measured when it is baked.</summary>
public sealed class LightProbeGroup : Engine.Component
{
    [Authored] internal Vector3[] _probePositions = [];

    public Vector3[] ProbePositions { get => _probePositions; set => _probePositions = value; }
}
