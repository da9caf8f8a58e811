using Zorvik.Serialization;

namespace Zorvik.TarskData;

/// <summary>A car of a recorded race.</summary>
/// <param name="ChassisId">Identifies the car within the record.</param>
/// <param name="IsDataValid">Whether the car's path was recorded.</param>
/// <param name="StartRank">From 0.</param>
public sealed record WayDataVehicleStartContext(int ChassisId, bool IsDataValid, int StartRank);

/// <summary>The starting grid of a recorded race.</summary>
public sealed class WayDataStartContext(float timeOffset, bool isStartGrid)
{
    private readonly List<WayDataVehicleStartContext> _vehiclesStartContext = [];

    public float TimeOffset => timeOffset;
    public bool IsStartGrid => isStartGrid;
    public int VehiclesCount => _vehiclesStartContext.Count;

    /// <summary>Reads a start context; null if the content is empty or damaged.</summary>
    public static WayDataStartContext? GetStartContextFromData(byte[] startContextData)
    {
        try
        {
            using var reader = new SerializationReader(new MemoryStream(startContextData), -1);
            if (TarskDataLoader.CountBytesLeft(reader) <= 0)
                return null;
            TarskDataLoader.ReadStartContext(out WayDataStartContext startContext, reader);
            return startContext;
        }
        catch (Exception error) when (error is EndOfStreamException or InvalidDataException)
        {
            Logger.LogError(nameof(WayDataStartContext), $"Damaged start context data : {error.Message}", error);
            return null;
        }
    }

    public void AddVehicleStartContext(int chassisId, bool isDataValid, int startRank) =>
        _vehiclesStartContext.Add(new WayDataVehicleStartContext(chassisId, isDataValid, startRank));

    /// <summary>Finds the car at a position of the grid. The id is -1 if the position is empty.</summary>
    public bool TryGetVehicleStartContext(int startRank, out bool isDataValid, out int chassisId)
    {
        WayDataVehicleStartContext? vehicle = _vehiclesStartContext.FindLast(vehicle => vehicle.StartRank == startRank);
        isDataValid = vehicle is { IsDataValid: true };
        chassisId = vehicle?.ChassisId ?? -1;
        return vehicle is not null;
    }

    public int GetVehiclesWithValidDataCount() => _vehiclesStartContext.Count(static vehicle => vehicle.IsDataValid);
}
