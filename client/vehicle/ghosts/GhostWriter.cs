using System.Diagnostics.CodeAnalysis;
using QuorProfile;
using Zorvik.Serialization;
using Zorvik.Vehicle;

/// <summary>Records the race of one car, and shows it again.</summary>
public sealed class GhostWriter : GhostCar
{
    public bool IsWriting { get; private set; }

    /// <summary>The car as it was when the recording ended.</summary>
    public QuorVehicleProfile? VehicleProfile { get; private set; }

    /// <summary>Seconds of the race.</summary>
    public float Duration { get; private set; }

    /// <summary>None before a recording has ended.</summary>
    public byte[]? Replay { get; private set; }

    public bool TryStartWritingReplay(ReplayMode replayMode, bool hasRewindMode) =>
        IsWriting = VehicleActor?.TryStartWritingReplay(replayMode, hasRewindMode) ?? false;

    public bool TryStopWritingReplay(bool disposeReplayWriter)
    {
        if (VehicleActor is not { } actor || !actor.TryStopWritingReplay(out byte[]? replay, disposeReplayWriter)) return false;
        (Replay, Duration, IsWriting) = (replay, actor.RaceTime, false);
        VehicleProfile = actor.Profile is { } profile ? new QuorVehicleProfile(profile, QuorVehicleProfile.NoUniqueID) : null;
        return true;
    }

    /// <summary>The run as it is kept, in the name of the player at this device. False before a recording has ended.</summary>
    public bool TryExportAsBytes([NotNullWhen(true)] out byte[]? bytesContent)
    {
        bytesContent = null;
        if (Replay is null) return false;
        var ghost = new Ghost { VehicleProfile = VehicleProfile, Duration = Duration, VehicleDynamicsReplayContent = Replay };
        if (GameManager.TryGetInstance?.PlayerProfile is { } player)
            (ghost.AuthLogin, ghost.FlagCountryCode) = (player.ServerUID, player.FlagCountryCode);
        if (NicknameManager.TryGetInstance is { } names) ghost.Nickname = names.RetrieveOwnName();
        bytesContent = DtdTools.Serialize(ghost);
        return true;
    }

    public bool TryStartReadingReplay(bool isMotionLocked) =>
        Replay is not null && (VehicleActor?.TryStartReadingReplay(isMotionLocked, Replay, hasRewindMode: false) ?? false);

    public bool TryStopReadingReplay() => VehicleActor?.TryStopReadingReplay(disposeReplayReader: false) ?? false;

    /// <summary>When the car crossed each marker, in frames.</summary>
    public bool TryReadRaceMarkerFrameCounts(out float[]? frameCounts)
    {
        frameCounts = null;
        return Replay is not null && BaseReplayReader.TryReadCheckpointFrameCounts(Replay, out frameCounts);
    }
}
