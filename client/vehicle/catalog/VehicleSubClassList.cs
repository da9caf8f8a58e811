/// <summary>The car sub-classes that are allowed.</summary>
public sealed class VehicleSubClassList : ByteList<Vehicle.SubClass>;
