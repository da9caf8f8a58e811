namespace Engine;

/// <summary>Marks a field that content sets. It is stored with scenes, templates and data assets, and copied when cloning.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthoredAttribute : Attribute
{
    /// <summary>Whether the field may be null. Otherwise, the asset builder reports a missing object reference.</summary>
    public bool Optional { get; init; }
}

/// <summary>Notifies an object before it is stored or copied.</summary>
public interface IBeforeStore
{
    void BeforeStore();
}

/// <summary>Notifies an object after its fields were loaded or copied.</summary>
public interface IAfterLoad
{
    void AfterLoad();
}
