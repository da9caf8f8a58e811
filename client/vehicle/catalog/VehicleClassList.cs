/// <summary>The car classes that are allowed.</summary>
public sealed class VehicleClassList : ByteList<Vehicle.Class>;
