/// <summary>
/// Only met if it is inverted and the profile is a <see cref="QuorPlayerProfile"/>, since players no longer have a workshop.
/// </summary>
public sealed class WorkshopCondition : Condition
{
    public override bool Evaluate()
    {
        if (GameManager.TryGetInstance?.PlayerProfile is QuorPlayerProfile) return _invertCondition;
        Logger.LogError(nameof(WorkshopCondition), "Player profile cast failed");
        return false;
    }
}
