using Zorvik.Serialization;

/// <summary>A condition on the player or the device. Evaluated before content is displayed.</summary>
public abstract class Condition
{
    [DtdSerializeField]
    internal string _uniqueId = "No Id";

    [DtdSerializeField]
    internal bool _invertCondition;

    /// <summary>The condition's name for authors and the log.</summary>
    public string UniqueId
    {
        get => _uniqueId;
        set => _uniqueId = value;
    }

    public bool InvertCondition
    {
        get => _invertCondition;
        set => _invertCondition = value;
    }

    public abstract bool Evaluate();
}
