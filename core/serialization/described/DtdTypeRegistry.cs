using System.Collections.Concurrent;
using System.Reflection;
using System.Text;

namespace Zorvik.Common;

/// <summary>The types that stored data may refer to. The data can come from outside, so it must not create objects of any other type.</summary>
public static class DtdTypeRegistry
{
    private static readonly Lock WriteLock = new();
    private static readonly ConcurrentDictionary<Type, bool> Roots = new();
    private static readonly ConcurrentDictionary<string, Type> ByName = new(StringComparer.Ordinal);
    private static readonly HashSet<Type> Described = [];
    private static readonly HashSet<Type> Slots = [];
    private static readonly Lazy<ILookup<Type, Type>> Derived = new(FindDerivedTypes);
    private static readonly DtdReflectionBinder Binder = new();

    /// <summary>
    /// Adds a type and the types of its stored fields, recursively. Types that are only stored in fields of type object must be added at start-up.
    /// </summary>
    public static void Allow(Type type)
    {
        if (Roots.ContainsKey(type))
            return;
        lock (WriteLock)
        {
            AddSlot(type);
        }
        Roots[type] = true;
    }

    internal static Type? Find(string fullName) => ByName.GetValueOrDefault(fullName);

    /// <summary>Adds the type of a field, an item or the root, together with its derived classes.</summary>
    private static void AddSlot(Type type)
    {
        if (!Slots.Add(type))
            return;
        Describe(type);
        if (!IsOwnType(type) || type.IsSealed || IsEngineObject(type))
            return;
        foreach (Type child in Derived.Value[type])
            AddSlot(child);
    }

    private static void Describe(Type type)
    {
        if (
            type.IsArray
            || type.IsPointer
            || type.ContainsGenericParameters
            || type.IsAssignableTo(typeof(Delegate))
            || !Described.Add(type)
        )
            return;
        foreach (Type argument in type.GetGenericArguments())
            AddSlot(argument);
        bool isOurs = IsOwnType(type);
        if (isOurs || HasEncoding(type) || IsEngineObject(type))
            ByName[FullNameOf(type)] = type;
        if (!isOurs || type.IsEnum || IsEngineObject(type))
            return;

        if (type.BaseType is { } parent)
            Describe(parent);
        foreach (FieldInfo field in Binder.GetFields(type))
        {
            var stored = new DtdField { BindData = field };
            if (Binder.IsSerializable(stored, read: true) || Binder.IsSerializable(stored, read: false))
                AddSlot(field.FieldType);
        }
    }

    /// <summary>Returns the derived types of all types. They may be in another assembly than their base.</summary>
    private static ILookup<Type, Type> FindDerivedTypes()
    {
        IEnumerable<Type> types = GameAssemblies
            .LoadAll()
            .SelectMany(static assembly => assembly.GetTypes())
            .Where(static type => !type.IsGenericTypeDefinition && !type.IsEnum && !IsEngineObject(type));
        return types
            .SelectMany(GetOwnParents, static (type, parent) => (type, parent))
            .ToLookup(static pair => pair.parent, static pair => pair.type);
    }

    private static IEnumerable<Type> GetOwnParents(Type type) => type.GetInterfaces().Concat(BaseTypesOf(type)).Where(IsOwnType);

    /// <summary>Returns the base classes of a type, up to and including the first one that isn't generic.</summary>
    private static IEnumerable<Type> BaseTypesOf(Type type)
    {
        for (Type? parent = type.BaseType; parent is not null; parent = parent.IsGenericType ? parent.BaseType : null)
            yield return parent;
    }

    private static bool IsEngineObject(Type type) => type.IsAssignableTo(typeof(EngineObject));

    private static bool IsOwnType(Type type) => GameAssemblies.Contains(type.Assembly);

    private static bool HasEncoding(Type type) =>
        type == typeof(object)
        || type == typeof(AnimationCurve)
        || (type.IsValueType && type.Namespace == "Engine")
        || Binder.FindType(type) is not null;

    /// <summary>Returns the full name of a type, in the same form as <see cref="DtdBinder.ComposeTypeFullName"/>.</summary>
    private static string FullNameOf(Type type)
    {
        var text = new StringBuilder();
        Binder.DecomposeTypeName(type, out string name, out string nameSpace, out Type? enclosing, out string assembly);
        if (nameSpace.Length > 0)
            text.Append(nameSpace).Append(DtdBinder.NameSpaceSeparator);
        int start = text.Length;
        for (; enclosing is not null; enclosing = enclosing.DeclaringType)
        {
            Binder.DecomposeTypeName(enclosing, out string outer, out _, out _, out _);
            text.Insert(start, outer + DtdBinder.EnclosingSuffix);
        }
        text.Append(name);
        Type[] arguments = type.GetGenericArguments();
        if (arguments.Length > 0)
        {
            text.Append(DtdBinder.GenericPrefix).Append(arguments.Length).Append(DtdBinder.GroupPrefix);
            text.AppendJoin(
                DtdBinder.GroupSeparator,
                arguments.Select(argument => DtdBinder.GroupPrefix + FullNameOf(argument) + DtdBinder.GroupSuffix)
            );
            text.Append(DtdBinder.GroupSuffix);
        }
        return text.Append(DtdBinder.GroupSeparator).Append(assembly).ToString();
    }
}
