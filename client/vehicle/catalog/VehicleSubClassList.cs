/// <summary>The sub-classes of cars that may enter.</summary>
public sealed class VehicleSubClassList : ByteList<Vehicle.SubClass>;
