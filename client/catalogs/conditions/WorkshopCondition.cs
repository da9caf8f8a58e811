/// <summary>Checks whether the player has a workshop. Players no longer have workshops, so only the inverted condition can be met.</summary>
public sealed class WorkshopCondition : Condition
{
    public override bool Evaluate()
    {
        if (GameManager.TryGetInstance?.PlayerProfile is QuorPlayerProfile)
            return _invertCondition;
        Logger.LogError(nameof(WorkshopCondition), "Player profile cast failed");
        return false;
    }
}
