namespace Zorvik.Assets;

/// <summary>The method reads the static members that an interface asks for, of every class that has them.</summary>
[AttributeUsage(AttributeTargets.Method)]
internal sealed class GathersAttribute(Type kind) : Attribute
{
    public Type Kind { get; } = kind;

    public IEnumerable<Type> Types => Kind.Assembly.GetTypes().Where(type => type != Kind && type.IsAssignableTo(Kind))
        .OrderBy(static type => type.FullName, StringComparer.Ordinal);
}
