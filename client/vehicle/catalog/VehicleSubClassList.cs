/// <summary>The car sub-classes that are allowed, for example in an event.</summary>
public sealed class VehicleSubClassList : ByteList<Vehicle.SubClass>;
