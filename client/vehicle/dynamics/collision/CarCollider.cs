namespace Zorvik.Vehicle;

/// <summary>A box with rounded edges around a car's body.</summary>
public class CarCollider(CarDynamics dynamics, int nbPreventersInPool) : BaseCollider(dynamics, nbPreventersInPool);
