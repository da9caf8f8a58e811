using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>A run that was driven once, as it is kept on the device.</summary>
public sealed class Ghost
{
    [DtdSerializeField] internal float _duration = -1f;
    [DtdSerializeField] internal List<byte>? _vehicleDynamicsReplayContent;

    /// <summary>In seconds; -1 without a run.</summary>
    public float Duration { get => _duration; set => _duration = value; }

    /// <summary>The recording, copied.</summary>
    public byte[]? VehicleDynamicsReplayContent
    {
        get => _vehicleDynamicsReplayContent?.ToArray();
        set => _vehicleDynamicsReplayContent = value is null ? null : [.. value];
    }
}
