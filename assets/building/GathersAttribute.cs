using System.Reflection;

namespace Zorvik.Assets;

/// <summary>
/// Marks a method that uses all implementations of an interface. They are sorted by their static property "Order" (0 by default), then by name.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
internal sealed class GathersAttribute(Type kind) : Attribute
{
    private const BindingFlags OwnStatic = BindingFlags.Static | BindingFlags.Public | BindingFlags.DeclaredOnly;

    public Type Kind { get; } = kind;

    public IEnumerable<Type> Types =>
        Kind
            .Assembly.GetTypes()
            .Where(type => type != Kind && type.IsAssignableTo(Kind))
            .OrderBy(OrderOf)
            .ThenBy(static type => type.FullName, StringComparer.Ordinal);

    public static int OrderOf(Type type) => (int?)type.GetProperty("Order", OwnStatic)?.GetValue(null) ?? 0;

    /// <summary>Returns the value of a static property of the interface for each class.</summary>
    public IEnumerable<T> All<T>(string property) => Types.Select(type => (T)type.GetProperty(property, OwnStatic)!.GetValue(null)!);

    /// <summary>Calls a static method of the interface on a class.</summary>
    public static object? Call(Type type, string method, params object[] arguments) =>
        type.GetMethod(method, OwnStatic, [.. arguments.Select(static argument => argument.GetType())])!
            .Invoke(null, BindingFlags.DoNotWrapExceptions, null, arguments, null);
}
