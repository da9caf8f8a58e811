using System.Reflection;

namespace Engine;

/// <summary>Marks a field that content sets. It is stored with scenes, templates and data assets, and copied when cloning.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthoredAttribute : Attribute
{
    private readonly bool? _isOptional;

    /// <summary>Objects may be missing in the field if its type allows null.</summary>
    public AuthoredAttribute() { }

    /// <param name="isOptional">Whether objects may be missing in the field, also in a list. Otherwise, the content build reports them.</param>
    public AuthoredAttribute(bool isOptional) => _isOptional = isOptional;

    /// <summary>Returns whether objects may be missing in the field, which must have this attribute.</summary>
    internal bool IsOptional(FieldInfo field) =>
        _isOptional ?? new NullabilityInfoContext().Create(field).ReadState == NullabilityState.Nullable;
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
