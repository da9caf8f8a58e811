/// <summary>The classes of cars that may enter.</summary>
public sealed class VehicleClassList : ByteList<Vehicle.Class>;
