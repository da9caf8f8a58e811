namespace Zorvik.Kivo.Tutorial;

/// <summary>What a condition was written with.</summary>
public abstract class TutorialConditionData : DataAsset
{
    /// <summary>The kind's, and what steps store beside it.</summary>
    public abstract TutorialConditionType ConditionType { get; }

    /// <summary>One for each that waits.</summary>
    public abstract TutorialCondition CreateTutorialCondition();

    protected virtual string AssetName => GetType().Name;

    /// <summary>An empty one of the same kind, for whoever writes lessons.</summary>
    public virtual TutorialConditionData CreateConditionAsset()
    {
        var blank = (TutorialConditionData)Activator.CreateInstance(GetType())!;
        blank.Name = AssetName;
        return blank;
    }
}
