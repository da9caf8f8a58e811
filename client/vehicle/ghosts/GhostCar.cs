using Vehicle;
using Zorvik.Vehicle;

/// <summary>Base of the classes that record a car's race or play a recording with a car.</summary>
public abstract class GhostCar
{
    private Actor? _vehicleActor;

    /// <summary>The car that is recorded, or that plays the recording. Null after it has left the race.</summary>
    public Actor? VehicleActor
    {
        get => _vehicleActor.Alive;
        set => _vehicleActor = value;
    }

    /// <summary>The recording. Null before there is one.</summary>
    public abstract byte[]? Replay { get; }

    public bool IsRewinding
    {
        get => VehicleActor is { IsRewinding: true };
        set
        {
            if (VehicleActor is { } actor)
                actor.IsRewinding = value;
        }
    }

    /// <summary>Position of a rewind, from 0 (the oldest recorded moment) to 1. -1 while there is no rewind.</summary>
    public float RewindCoefficient
    {
        get => VehicleActor?.RewindCoefficient ?? -1f;
        set
        {
            if (VehicleActor is { } actor)
                actor.RewindCoefficient = value;
        }
    }

    /// <param name="timeShift">In seconds.</param>
    public bool TryRewind(float timeShift, bool updateGround) => VehicleActor?.TryRewind(timeShift, updateGround) ?? false;

    /// <summary>Returns when the car crossed each marker, in frames.</summary>
    public bool TryReadRaceMarkerFrameCounts(out float[]? frameCounts)
    {
        float[]? found = null;
        bool isRead = TryRead(replay => BaseReplayReader.TryReadCheckpointFrameCounts(replay, out found));
        frameCounts = found;
        return isRead;
    }

    /// <summary>Returns the car's distance on the racing line at each frame, in metres. Only recordings in keyframe mode contain it.</summary>
    public bool TryReadRacingLineDistances(out float[]? distances)
    {
        float[]? found = null;
        bool isRead = TryRead(replay =>
        {
            found = KeyframeReplayReader.ReadRacingLineDistances(replay);
            return found is not null;
        });
        distances = found;
        return isRead;
    }

    private bool TryRead(Func<byte[], bool> read)
    {
        try
        {
            return Replay is { } replay && read(replay);
        }
        catch (Exception error) when (error is InvalidDataException or EndOfStreamException)
        {
            Logger.LogWarning(GetType().Name, $"The recording can't be read : {error.Message}", error);
            return false;
        }
    }
}
