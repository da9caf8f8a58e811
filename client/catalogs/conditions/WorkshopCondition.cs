/// <summary>Held where players had a workshop. With the profiles of today it never does.</summary>
public sealed class WorkshopCondition : Condition
{
    public override bool Evaluate()
    {
        if (GameManager.TryGetInstance?.PlayerProfile is QuorPlayerProfile) return _invertCondition;
        Logger.LogError(nameof(WorkshopCondition), "Player profile cast failed");
        return false;
    }
}
