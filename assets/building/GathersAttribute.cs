using System.Reflection;

namespace Zorvik.Assets;

/// <summary>
/// The method reads the static members that an interface asks for, of every class that has them. Those with a smaller "Order" come first,
/// then it goes by name; without one it is 0.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
internal sealed class GathersAttribute(Type kind) : Attribute
{
    private const BindingFlags OwnStatic = BindingFlags.Static | BindingFlags.Public | BindingFlags.DeclaredOnly;

    public Type Kind { get; } = kind;

    public IEnumerable<Type> Types => Kind.Assembly.GetTypes().Where(type => type != Kind && type.IsAssignableTo(Kind))
        .OrderBy(OrderOf).ThenBy(static type => type.FullName, StringComparer.Ordinal);

    public static int OrderOf(Type type) => (int?)type.GetProperty("Order", OwnStatic)?.GetValue(null) ?? 0;

    /// <summary>What a static property of the interface answers in each class.</summary>
    public IEnumerable<T> All<T>(string property) => Types.Select(type => (T)type.GetProperty(property, OwnStatic)!.GetValue(null)!);

    /// <summary>Calls a static method of the interface in each class.</summary>
    public static object? Call(Type type, string method, params object[] arguments) =>
        type.GetMethod(method, OwnStatic, [.. arguments.Select(static argument => argument.GetType())])!.Invoke(null, BindingFlags.DoNotWrapExceptions, null, arguments, null);
}
