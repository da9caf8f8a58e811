namespace Zorvik.Kivo.Tutorial;

/// <summary>Stored settings of a condition.</summary>
public abstract class TutorialConditionData : DataAsset
{
    /// <summary>The type of the condition. Steps store it too.</summary>
    public abstract TutorialConditionType ConditionType { get; }

    /// <summary>Creates a condition. Each tutorial or step needs its own.</summary>
    public abstract TutorialCondition CreateTutorialCondition();

    protected virtual string AssetName => GetType().Name;

    /// <summary>Creates an empty asset of the same type, for tutorial authors.</summary>
    public virtual TutorialConditionData CreateConditionAsset()
    {
        var blank = (TutorialConditionData)Activator.CreateInstance(GetType())!;
        blank.Name = AssetName;
        return blank;
    }
}
