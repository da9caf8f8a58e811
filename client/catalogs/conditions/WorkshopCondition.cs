/// <summary>
/// Checks whether the player has a workshop. Players no longer have one, so a <see cref="QuorPlayerProfile"/> only meets the inverted condition.
/// Other profiles never meet it.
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
