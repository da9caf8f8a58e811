namespace Engine;

/// <summary>Marks a field that content sets: it is stored with scenes, templates and data assets, and copied with a clone.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthoredAttribute : Attribute
{
    /// <summary>The field may stay empty; the assets builder lists all others that do.</summary>
    public bool Optional { get; init; }
}

/// <summary>Hears that it is about to be stored or copied.</summary>
public interface IBeforeStore
{
    void BeforeStore();
}

/// <summary>Hears that its fields have just been loaded or copied.</summary>
public interface IAfterLoad
{
    void AfterLoad();
}
