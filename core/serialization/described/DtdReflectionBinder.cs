/*
 * Answers the serializer's questions about runtime types by reflection: which fields are stored,
 * how instances are created and how types are named. For reading, a stored name is first resolved
 * to a runtime type, then its creator is chosen, and stored fields are matched by name and type
 * against GetFields and GetField. The field reader and writer then move values between objects and
 * the encoders of the field types. What reflection finds out about fields is cached in static
 * dictionaries that all binders share, so it may depend only on the type or field.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;
using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>Describes the program's own classes by reflection.</summary>
public class DtdReflectionBinder : DtdBaseReflectionBinder
{
    /// <summary>The module name that is stored with types from generated modules.</summary>
    public const string DefaultAssembly = "Zorvik.Client";
    private const string GeneratedAssembly = "GeneratedAssembly";

    /// <summary>Fields in the order of declaration, which is part of the format.</summary>
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> _typesToFieldsDeclareOnly = new();
    private static readonly ConcurrentDictionary<FieldInfo, FieldMarks> Marks = new();

    /// <summary>
    /// Both directions are independent: a field marked only with DontWrite is still read from data
    /// that contains it.
    /// </summary>
    [Flags]
    private enum FieldMarks
    {
        None = 0,
        Written = 1,
        Read = 2,
    }

    public DtdReflectionBinder()
    {
        AddPrimitiveTypes();
        AddStringType();
        AddEnumType();
        AddListType();
        AddDictionaryType();
        AddDateTime();
    }

    public override bool IsSerializable(DtdField field, bool read) =>
        (Marks.GetOrAdd(field.BindData!, FindMarks) & (read ? FieldMarks.Read : FieldMarks.Written)) != 0;

    /// <summary>Returns no fields for engine objects, because these are never stored by value.</summary>
    public override IReadOnlyList<FieldInfo> GetFields(Type type) => _typesToFieldsDeclareOnly.GetOrAdd(type, static type =>
        {
            if (type.IsAssignableTo(typeof(EngineObject)))
                return [];
            // An enumeration's members are public static fields. Asking for these leaves out the
            // instance field that holds its numeric value.
            BindingFlags which = type.IsEnum
                ? BindingFlags.Public | BindingFlags.Static
                : BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance;
            // Inherited fields are left out because each base class is described as a level of its
            // own. Otherwise they would be stored twice.
            FieldInfo[] fields = type.GetFields(which | BindingFlags.DeclaredOnly);
            // Reflection doesn't guarantee an order, but metadata tokens rise in the order of
            // declaration within a type.
            Array.Sort(fields, static (a, b) => a.MetadataToken.CompareTo(b.MetadataToken));
            return fields;
        });

    public override void GetField(Type container, FieldInfo field, out Type fieldType, out string name, out int defaultValue)
    {
        name = field.Name;
        fieldType = container.IsEnum ? typeof(int) : field.FieldType;
        // For a member, the default value carries its number: the third member without explicit
        // values gives 2. A number outside the range of int throws an OverflowException.
        defaultValue = container.IsEnum ? Convert.ToInt32(field.GetRawConstantValue(), null) : 0;
    }

    public override DtdCreateInstance GetInstanceCreator(DtdType type)
    {
        Type live = type.BindData!;
        // Strings need their own case, because the runtime refuses to create an uninitialized
        // string.
        if (live == typeof(string))
            return static _ => "";
        if (live == typeof(AnimationCurve))
            return static _ => new AnimationCurve();
        // The exception comes only when an instance is requested, so data may still mention such a
        // type.
        if (live.IsAssignableTo(typeof(EngineObject)))
            return static type => throw new InvalidDataException($"Stored data can't create a {type.Name}");
        // Value types are tested separately, as they often declare no constructor. Only public
        // constructors are found here.
        if (live.IsValueType || live.GetConstructor([]) is not null)
            return static type => Activator.CreateInstance(type.BindData!)!;
        // No constructor or field initializer runs, so fields missing from the data stay zero or
        // null.
        return static type => RuntimeHelpers.GetUninitializedObject(type.BindData!);
    }

    public override bool IsIsAssignableFrom(Type type, Type expected) => DtdTools.IsAssignableFrom(type, expected) is not null;

    public override Type? GetBindTypeByFullName(DtdType type) => DtdTypeRegistry.Find(ComposeTypeFullName(type));

    public override DtdWriteField GetFieldWriter() =>
        static (writer, field, container) => field.Type.WriterReference(writer, field.Type, field.BindData!.GetValue(container));

    public override DtdReadField GetFieldReader() =>
        static (reader, field, container) =>
        {
            // Passing the current value lets an existing object be filled in place, so its members
            // that the data lacks keep their values.
            object? value = field.Type.ReadsIntoExisting ? field.BindData!.GetValue(container) : null;
            field.Type.ReaderReference(reader, field.Type, ref value);
            // This is needed even after reading in place: a structure was changed in a boxed copy,
            // and a reference may now be null or another object.
            field.BindData!.SetValue(container, value);
        };

    public override IReadOnlyList<Type> GetSubTypes(Type type) => type.GetGenericArguments();

    /// <summary>
    /// Null ends the chain of levels, so the fields of a refused base class, and of those above it,
    /// aren't stored.
    /// </summary>
    public override Type? GetParentType(Type type) => type.BaseType is { } parent && AcceptType(parent) ? parent : null;

    public override IReadOnlyList<Type> GetInterfaces(Type type) => DtdTools.GetInterfacesDeclareOnly(type).FindAll(AcceptType);

    public override Type GetGenericDefinition(Type type) => type.GetGenericTypeDefinition();

    /// <summary>
    /// Flags add up: an enumeration gets both ValueType and Enum, and an open definition such as
    /// List&lt;&gt; gets both Generic and GenericDefinition.
    /// </summary>
    public override DtdTypeFlags GetFlags(Type type)
    {
        var flags = DtdTypeFlags.None;
        if (type.IsPrimitive)
            flags |= DtdTypeFlags.Primitive;
        if (type.IsInterface)
            flags |= DtdTypeFlags.Interface;
        if (type.IsGenericType)
            flags |= DtdTypeFlags.Generic;
        if (type.IsGenericTypeDefinition)
            flags |= DtdTypeFlags.GenericDefinition;
        if (type.IsGenericParameter)
            flags |= DtdTypeFlags.GenericParameter;
        if (type.IsValueType)
            flags |= DtdTypeFlags.ValueType;
        if (type.IsEnum)
            flags |= DtdTypeFlags.Enum;
        if (type == typeof(string))
            flags |= DtdTypeFlags.String;
        if (type.IsDefined(typeof(SerializableAttribute), inherit: false))
            flags |= DtdTypeFlags.Serializable;
        return flags;
    }

    public override void DecomposeTypeName(Type type, out string name, out string nameSpace, out Type? enclosingType, out string assembly)
    {
        name = type.Name;
        // "Dictionary`2" becomes "Dictionary". ComposeTypeFullName adds the number again from the
        // type arguments.
        int arity = name.LastIndexOf('`');
        if (arity >= 0)
            name = name[..arity];
        name = name[(name.LastIndexOf('.') + 1)..];
        nameSpace = type.Namespace ?? "";
        enclosingType = type.DeclaringType;
        // An attribute on the type takes precedence over one on its assembly. The assembly's real
        // name is the last resort.
        SourceAssembly? source = DtdTools.GetAttribute<SourceAssembly>(type) ?? type.Assembly.GetCustomAttribute<SourceAssembly>();
        assembly = source?.Name ?? type.Assembly.GetName().Name!;
        if (assembly.Contains(GeneratedAssembly, StringComparison.Ordinal))
            assembly = DefaultAssembly;
    }

    /// <summary>Logs an error if a type has been written but reading won't find it.</summary>
    public override void CheckComposeTypeName(DtdType type)
    {
        Type live = type.BindData!;
        // Types without registered instances are passed over, so call this after the instances
        // have been written.
        if (type._instancesToIndex.Count == 0 || DtdSerializer.IsSystem(type))
            return;
        if (DtdTypeRegistry.Find(ComposeTypeFullName(type)) != live)
            DtdTools.LogError($"Failed to compose type name {live.AssemblyQualifiedName}");
    }

    /// <summary>
    /// Returns whether to describe a base type or interface. Excludes those of .NET and the engine that aren't in <see cref="DtdBinder.Types"/>.
    /// </summary>
    public virtual bool AcceptType(Type type)
    {
        // Tested before the built-in types, so that object is refused even if one of them matches
        // it.
        if (type == typeof(object))
            return false;
        if (FindType(type) is not null)
            return true;
        // FullName is null for generic parameters, which are therefore refused. The dot in each
        // prefix keeps a namespace such as "Systems" acceptable.
        return type.FullName is { } name
            && !name.StartsWith("System.", StringComparison.Ordinal)
            && !name.StartsWith("Engine.", StringComparison.Ordinal);
    }

    private static FieldMarks FindMarks(FieldInfo field)
    {
        // A non-public field takes part only with DtdSerializeField. A public one without
        // attributes gets both marks, 1 | 2 = 3.
        if (!field.IsPublic && !field.IsDefined(typeof(DtdSerializeField), inherit: true))
            return FieldMarks.None;
        var marks = FieldMarks.None;
        if (!field.IsDefined(typeof(DontWrite), inherit: true))
            marks |= FieldMarks.Written;
        if (!field.IsDefined(typeof(DontRead), inherit: true))
            marks |= FieldMarks.Read;
        return marks;
    }
}
