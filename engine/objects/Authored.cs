using System.Reflection;

namespace Engine;

/// <summary>Marks a field that content sets. It is stored with scenes, templates and data assets, and copied when cloning.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthoredAttribute : Attribute
{
    private bool? _isOptional;

    /// <summary>
    /// Whether objects may be missing in the field, also in a list. Otherwise, the asset builder reports them. The default is true if the field's type
    /// allows null.
    /// </summary>
    public bool Optional
    {
        get => _isOptional ?? false;
        init => _isOptional = value;
    }

    internal static bool IsOptional(FieldInfo field) =>
        field.GetCustomAttribute<AuthoredAttribute>()!._isOptional
        ?? new NullabilityInfoContext().Create(field).ReadState == NullabilityState.Nullable;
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
