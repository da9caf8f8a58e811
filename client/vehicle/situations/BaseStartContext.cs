namespace Zorvik.Vehicle;

/// <summary>Watches how well a driver starts into the race.</summary>
public abstract class BaseStartContext(Dynamics dynamics) : BaseContext(dynamics)
{
    /// <summary>While the start is judged, an automatic gearbox stays in neutral.</summary>
    public virtual bool IsEvaluatingSuccessCoefficient => false;
}
