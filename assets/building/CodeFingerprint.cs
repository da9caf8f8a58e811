using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;
using System.Text;

namespace Zorvik.Assets;

/// <summary>
/// Tells when the code behind a piece of content changed: a hash over the compiled instructions of its class and of all that they reach in
/// the game's own assemblies. Of components and data assets only the stored fields and their first values count, since their behaviour
/// stays out of the content. The engine's code counts through <see cref="BundleWriter.Version"/>.
/// </summary>
internal sealed class CodeFingerprint
{
    private const string OwnAssemblies = "Zorvik.";
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<short, OpCode> _opCodes = typeof(OpCodes).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => code.Value);

    private sealed record Node(string Hash, IReadOnlyCollection<MemberInfo> Reached);

    private readonly Dictionary<MemberInfo, Node> _nodes = [];

    /// <summary>Changes with any change to the game's code.</summary>
    public static string NameOfCode(IEnumerable<Type> pieces)
    {
        Assembly[] builders = [.. pieces.Select(static piece => piece.Assembly).Append(typeof(CodeFingerprint).Assembly).Distinct()];
        IEnumerable<Assembly> used = builders.SelectMany(static assembly => assembly.GetReferencedAssemblies())
            .Where(static name => name.Name!.StartsWith(OwnAssemblies, StringComparison.Ordinal)).Select(Assembly.Load);
        IEnumerable<string> versions = builders.Union(used).Select(static assembly => assembly.ManifestModule.ModuleVersionId.ToString("N"));
        return $"{BundleWriter.Version} {string.Join(' ', versions.Order(StringComparer.Ordinal))}";
    }

    public string Of(Type piece)
    {
        var hashes = new SortedSet<string>(StringComparer.Ordinal) { BundleWriter.Version.ToString() };
        foreach ((_, Node node) in Follow(piece)) hashes.Add(node.Hash);
        return ContentHash.Of(Encoding.UTF8.GetBytes(string.Concat(hashes))).ToString();
    }

    /// <summary>Whether a piece may call that class while it is built.</summary>
    public bool Reaches(Type piece, Type helper) => Follow(piece).Any(step => step.Member.DeclaringType == helper);

    private IEnumerable<(MemberInfo Member, Node Node)> Follow(Type piece)
    {
        var seen = new HashSet<MemberInfo>();
        var open = new Stack<MemberInfo>([.. Methods(piece), .. piece.GetNestedTypes(Declared).SelectMany(Methods)]);
        while (open.TryPop(out MemberInfo? member))
        {
            if (!seen.Add(member)) continue;
            if (!_nodes.TryGetValue(member, out Node? node))
                _nodes[member] = node = member is MethodBase method ? Read(method) : ReadShape((Type)member);
            yield return (member, node);
            foreach (MemberInfo reached in node.Reached) open.Push(reached);
        }
    }

    private static IEnumerable<MethodBase> Methods(Type type) =>
        type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared));

    private static bool IsOwn(Type? type) => type?.Assembly.GetName().Name!.StartsWith(OwnAssemblies, StringComparison.Ordinal) == true;

    private static Node Read(MethodBase method)
    {
        var text = new StringBuilder().Append(method.DeclaringType).Append(method);
        var reached = new HashSet<MemberInfo>();
        if (method.DeclaringType?.TypeInitializer is { } initializer) reached.Add(initializer);
        if (method.GetCustomAttribute<GathersAttribute>() is { } gathers)
            foreach (Type type in gathers.Types)
                foreach (MethodInfo wanted in gathers.Kind.GetMethods(Declared))
                    if (type.GetMethod(wanted.Name, Declared, [.. wanted.GetParameters().Select(static each => each.ParameterType)]) is { } found) reached.Add(found);
        if (method.GetMethodBody()?.GetILAsByteArray() is { } code) ReadCode(method, code, text, reached);
        return new Node(HashOf(text), reached);
    }

    private static void ReadCode(MethodBase method, byte[] code, StringBuilder text, HashSet<MemberInfo> reached)
    {
        Type[]? typeArguments = method.DeclaringType is { IsGenericType: true } generic ? generic.GetGenericArguments() : null;
        Type[]? methodArguments = method.IsGenericMethod ? method.GetGenericArguments() : null;
        int at = 0;
        while (at < code.Length)
        {
            OpCode operation = _opCodes[code[at] == 0xFE ? (short)(0xFE00 | code[at + 1]) : code[at]];
            at += operation.Size;
            int size = operation.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
                _ => 4,
            };
            text.Append(operation.Name);
            // Numbers of members and texts move when other code changes: what they stand for counts.
            switch (operation.OperandType)
            {
                case OperandType.InlineString:
                    text.Append(method.Module.ResolveString(BitConverter.ToInt32(code, at)));
                    break;
                case OperandType.InlineSig:
                    break;
                case OperandType.InlineField or OperandType.InlineMethod or OperandType.InlineTok or OperandType.InlineType:
                    MemberInfo member = method.Module.ResolveMember(BitConverter.ToInt32(code, at), typeArguments, methodArguments)!;
                    text.Append(member.DeclaringType).Append(member);
                    Reach(member, operation == OpCodes.Newobj, reached);
                    break;
                default:
                    text.Append(Convert.ToHexString(code, at, size));
                    break;
            }
            at += size;
        }
    }

    private static void Reach(MemberInfo member, bool isMade, HashSet<MemberInfo> reached)
    {
        switch (member)
        {
            case Type type:
                ReachShape(type, reached);
                break;
            case FieldInfo { IsStatic: true, DeclaringType: { } holder } when IsOwn(holder) && holder.TypeInitializer is { } initializer:
                reached.Add(initializer);
                break;
            case MethodBase method:
                if (method.IsGenericMethod)
                    foreach (Type argument in method.GetGenericArguments()) ReachShape(argument, reached);
                // How a piece is built says nothing about what is in it.
                if (!IsOwn(method.DeclaringType) || method.DeclaringType == typeof(AssetsBuild)) break;
                reached.Add(method);
                if (!isMade) break;
                ReachShape(method.DeclaringType!, reached);
                // What may be called through a base class or an interface.
                if (method.DeclaringType!.IsAssignableTo(typeof(EngineObject))) break;
                foreach (MethodInfo possible in method.DeclaringType.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
                    if (possible.IsVirtual && IsOwn(possible.DeclaringType)) reached.Add(possible);
                break;
        }
    }

    private static void ReachShape(Type type, HashSet<MemberInfo> reached)
    {
        while (type.HasElementType) type = type.GetElementType()!;
        if (type.IsGenericType)
            foreach (Type argument in type.GetGenericArguments()) ReachShape(argument, reached);
        if (!type.IsGenericParameter && !type.IsAssignableTo(typeof(ContentPiece))
            && (IsOwn(type) || type.IsAssignableTo(typeof(EngineObject)))) reached.Add(type);
    }

    /// <summary>What of a type ends up in content: its fields and the values that they start with.</summary>
    private static Node ReadShape(Type type)
    {
        var text = new StringBuilder().Append(type);
        var reached = new HashSet<MemberInfo>();
        if (type.IsEnum) text.AppendJoin(' ', type.GetEnumNames()).AppendJoin(' ', type.GetEnumValuesAsUnderlyingType().Cast<object>());
        foreach (FieldInfo field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
        {
            if (type.IsAssignableTo(typeof(EngineObject)) && !field.IsDefined(typeof(AuthoredAttribute))) continue;
            text.Append(field);
            ReachShape(field.FieldType, reached);
        }
        if (type.BaseType is { } above) ReachShape(above, reached);
        if (!IsOwn(type)) return new Node(HashOf(text), reached);
        foreach (ConstructorInfo constructor in type.GetConstructors(Declared)) reached.Add(constructor);
        if (type.IsAssignableTo(typeof(IBeforeStore)))
            foreach (MethodInfo hook in type.GetInterfaceMap(typeof(IBeforeStore)).TargetMethods) reached.Add(hook);
        return new Node(HashOf(text), reached);
    }

    private static string HashOf(StringBuilder text) => ContentHash.Of(Encoding.UTF8.GetBytes(text.ToString())).ToString();
}
