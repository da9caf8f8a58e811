/// <summary>The car classes that are allowed, for example in an event.</summary>
public sealed class VehicleClassList : ByteList<Vehicle.Class>;
