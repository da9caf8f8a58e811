using Purchase;
using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>Base class of rewards that are scaled by a curve.</summary>
public abstract class RewardBase : StoredRecord
{
    [DtdSerializeField]
    internal Type _type;

    [DtdSerializeField]
    internal BezierModifier _bezierModifier = BezierModifier.One;

    public enum Type : byte
    {
        None = 0,
        RewardPool = 1,
        RewardStar = 2,
    }

    public Type RewardBaseType => _type;
    public BezierModifier BezierModifier
    {
        get => _bezierModifier;
        set => _bezierModifier = value;
    }

    /// <summary>Copies the content of another instance. Subclasses ignore instances of other types.</summary>
    public virtual void Clone(RewardBase other)
    {
        _type = other._type;
        _bezierModifier = new BezierModifier(other._bezierModifier);
    }

    public virtual JSONNode ToJSONString() =>
        new JSONClass { [Keys.Type.Value] = _type.ToString(), [Keys.Modifier.Value] = _bezierModifier.ToJSONString() };

    /// <summary>
    /// Returns whether enough rewards are defined. A <see cref="RewardPool"/> needs rewards for the winner or default rewards.
    /// A <see cref="RewardStar"/> needs rewards in its base list or for each of the three stars.
    /// </summary>
    public virtual bool HaveMinimumReward() => true;

    /// <summary>Returns the first amount of a currency; 0 if there is none.</summary>
    public static float GetRewardInRewardList(List<Reward> rewards, Consumable type) =>
        rewards.Find(reward => reward.Type == type)?.Value ?? 0f;
}
