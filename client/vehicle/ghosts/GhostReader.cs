using QuorProfile;

/// <summary>Lets a car drive a race again that was recorded before.</summary>
public sealed class GhostReader : GhostCar
{
    private byte[]? _replay;

    public QuorVehicleProfile? VehicleProfile { get; private set; }

    /// <summary>Seconds of the race.</summary>
    public float Duration { get; private set; }

    /// <summary>False for a writer that has recorded nothing: the reader keeps what it has.</summary>
    public bool TryLoad(GhostWriter ghostWriter)
    {
        if (ghostWriter.Replay is null) return false;
        (_replay, Duration, VehicleProfile) = (ghostWriter.Replay, ghostWriter.Duration, ghostWriter.VehicleProfile);
        return true;
    }

    public bool TryStart(bool isMotionLocked, bool hasRewindMode) =>
        _replay is not null && (VehicleActor?.TryStartReadingReplay(isMotionLocked, _replay, hasRewindMode) ?? false);
}
