using Zorvik.Serialization;

namespace Vehicle;

/// <summary>What menus tell about a car, and what a replay remembers of the one that was driven.</summary>
public sealed class VehicleStatistics
{
    /// <summary>In km/h.</summary>
    public float Speed { get; private set; }

    /// <summary>Seconds from standstill to 100 km/h.</summary>
    public float Acceleration { get; private set; }

    /// <summary>Metres from 100 km/h to standstill.</summary>
    public float Brake { get; private set; }
    public float Agility { get; private set; }
    public float Oversteering { get; private set; }
    public float Fiability { get; private set; }

    /// <summary>The index by which cars are compared, a whole number.</summary>
    public float OverallIP { get; private set; }

    public void Write(SerializationWriter writer)
    {
        writer.Write(Speed);
        writer.Write(Acceleration);
        writer.Write(Brake);
        writer.Write(Agility);
        writer.Write(Oversteering);
        writer.Write(Fiability);
        writer.Write(OverallIP);
    }

    public void Read(SerializationReader reader)
    {
        Speed = reader.ReadSingle();
        Acceleration = reader.ReadSingle();
        Brake = reader.ReadSingle();
        Agility = reader.ReadSingle();
        Oversteering = reader.ReadSingle();
        Fiability = reader.ReadSingle();
        OverallIP = reader.ReadSingle();
    }
}
