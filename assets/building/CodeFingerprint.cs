using System.Globalization;
using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;
using System.Text;

namespace Zorvik.Assets;

/// <summary>
/// Detects changes to the code that creates a piece of content. Code that only runs in the game doesn't count. Changes to the engine aren't detected:
/// they need a new <see cref="BundleWriter.Version"/>.
/// </summary>
internal sealed class CodeFingerprint
{
    private const string OwnAssemblies = "Zorvik.";
    private const BindingFlags Instance = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
    private const BindingFlags DeclaredMembers = Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    private static readonly Type[] _policiesInScene = [typeof(SingletonNotAutoCreatable), typeof(SingletonNotAutoCreatableForLevel)];

    private static readonly Dictionary<short, OpCode> _opCodes = typeof(OpCodes)
        .GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(static field => (OpCode)field.GetValue(null)!)
        .ToDictionary(static code => code.Value);

    /// <param name="ReachedWith">Members that are only included if another member is, for example an override together with its base method.</param>
    private sealed record Node(
        string Hash,
        IReadOnlyCollection<MemberInfo> Reached,
        IReadOnlyCollection<(MemberInfo Other, MemberInfo Reached)> ReachedWith
    );

    private readonly Dictionary<MemberInfo, Node> _nodes = [];

    /// <summary>
    /// Returns a text that changes with any change to the game's code. While it stays the same, the fingerprints of all pieces remain valid.
    /// </summary>
    public static string GetCodeHash(IEnumerable<Type> pieces)
    {
        Assembly[] builders = [.. pieces.Select(static piece => piece.Assembly).Append(typeof(CodeFingerprint).Assembly).Distinct()];
        IEnumerable<Assembly> used = builders
            .SelectMany(static assembly => assembly.GetReferencedAssemblies())
            .Where(static name => name.Name!.StartsWith(OwnAssemblies, StringComparison.Ordinal))
            .Select(Assembly.Load);
        IEnumerable<string> versions = builders
            .Union(used)
            .Select(static assembly => assembly.ManifestModule.ModuleVersionId.ToString("N"));
        return $"{BundleWriter.Version} {string.Join(' ', versions.Order(StringComparer.Ordinal))}";
    }

    public string Of(Type piece)
    {
        var hashes = new SortedSet<string>(StringComparer.Ordinal) { BundleWriter.Version.ToString() };
        foreach ((_, Node node) in Follow(piece))
            hashes.Add(node.Hash);
        return ContentHash.Of(Encoding.UTF8.GetBytes(string.Concat(hashes))).ToString();
    }

    /// <summary>Returns whether a piece may call this class during its build.</summary>
    public bool Reaches(Type piece, Type helper) => Follow(piece).Any(step => step.Member.DeclaringType == helper);

    private IEnumerable<(MemberInfo Member, Node Node)> Follow(Type piece)
    {
        var seen = new HashSet<MemberInfo>();
        var waiting = new Dictionary<MemberInfo, List<MemberInfo>>();
        var open = new Stack<MemberInfo>([.. Methods(piece), .. piece.GetNestedTypes(DeclaredMembers).SelectMany(Methods)]);
        while (open.TryPop(out MemberInfo? member))
        {
            if (!seen.Add(member))
                continue;
            if (!_nodes.TryGetValue(member, out Node? node))
            {
                node = member is MethodBase method ? Read(method) : ReadShape((Type)member);
                _nodes[member] = node;
            }
            yield return (member, node);
            foreach (MemberInfo reached in node.Reached)
                open.Push(reached);
            foreach ((MemberInfo other, MemberInfo reached) in node.ReachedWith)
            {
                if (seen.Contains(other))
                    open.Push(reached);
                else if (!waiting.TryAdd(other, [reached]))
                    waiting[other].Add(reached);
            }
            if (waiting.Remove(member, out List<MemberInfo>? due))
                due.ForEach(open.Push);
        }
    }

    private static IEnumerable<MethodBase> Methods(Type type) =>
        type.GetMethods(DeclaredMembers).Concat<MethodBase>(type.GetConstructors(DeclaredMembers));

    private static bool IsOwn(Type? type) => type?.Assembly.GetName().Name!.StartsWith(OwnAssemblies, StringComparison.Ordinal) == true;

    private static Node Read(MethodBase method)
    {
        var text = new StringBuilder().Append(method.DeclaringType).Append(method);
        var reached = new HashSet<MemberInfo>();
        var withManager = new HashSet<(MemberInfo, MemberInfo)>();
        if (method is MethodInfo { IsVirtual: true } called)
            reached.Add(FindFirstDeclaration(called));
        if (method.DeclaringType?.TypeInitializer is { } initializer)
            reached.Add(initializer);
        if (method.GetCustomAttribute<GathersAttribute>() is { } gathers)
            foreach (Type type in gathers.Types)
            {
                foreach (MethodInfo declared in gathers.Kind.GetMethods(DeclaredMembers))
                {
                    Type[] parameters = [.. declared.GetParameters().Select(static each => each.ParameterType)];
                    if (type.GetMethod(declared.Name, DeclaredMembers, parameters) is { } found)
                        reached.Add(found);
                }
            }
        if (method.GetMethodBody()?.GetILAsByteArray() is { } code)
            ReadCode(method, code, text, reached, withManager);
        return new Node(HashOf(text), reached, withManager);
    }

    private static void ReadCode(
        MethodBase method,
        byte[] code,
        StringBuilder text,
        HashSet<MemberInfo> reached,
        HashSet<(MemberInfo, MemberInfo)> withManager
    )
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
            // Tokens change with unrelated code, so hash what they stand for.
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
                    if (FindManager(member) is { } manager)
                        withManager.Add((manager, member));
                    else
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
                    foreach (Type argument in method.GetGenericArguments())
                        ReachShape(argument, reached);
                // The build process itself doesn't affect the content.
                if (!IsOwn(method.DeclaringType) || method.DeclaringType == typeof(AssetsBuild))
                    break;
                reached.Add(method);
                if (isMade)
                    ReachShape(method.DeclaringType!, reached);
                break;
        }
    }

    /// <summary>
    /// Returns the manager that must exist before the member can run, or null. Managers that are created automatically when they are missing don't
    /// count.
    /// </summary>
    private static Type? FindManager(MemberInfo member)
    {
        for (Type? type = member is MethodInfo ? member.DeclaringType : null; type is not null; type = type.BaseType)
            if (
                type.IsGenericType
                && type.GetGenericTypeDefinition() == typeof(BaseSceneSingleton<,>)
                && _policiesInScene.Contains(type.GetGenericArguments()[1])
            )
                return type == member.DeclaringType || !((MethodInfo)member).IsStatic ? type.GetGenericArguments()[0] : null;
        return null;
    }

    /// <summary>Returns the first declaration of a method, independent of type arguments.</summary>
    private static MethodBase FindFirstDeclaration(MethodInfo method)
    {
        MethodInfo first = method.GetBaseDefinition();
        return first.Module.ResolveMethod(first.MetadataToken)!;
    }

    private static void ReachShape(Type type, HashSet<MemberInfo> reached)
    {
        while (type.HasElementType)
            type = type.GetElementType()!;
        if (type.IsGenericType)
            foreach (Type argument in type.GetGenericArguments())
                ReachShape(argument, reached);
        if (
            !type.IsGenericParameter
            && !type.IsAssignableTo(typeof(ContentPiece))
            && (IsOwn(type) || type.IsAssignableTo(typeof(EngineObject)))
        )
            reached.Add(type);
    }

    /// <summary>Hashes the parts of a type that affect content: its fields, their initial values, and the members that are called on it.</summary>
    private static Node ReadShape(Type type)
    {
        var text = new StringBuilder().Append(type);
        var reached = new HashSet<MemberInfo>();
        // Write an enum's values in the invariant culture, because some cultures use another minus sign.
        if (type.IsEnum)
        {
            text.AppendJoin(' ', type.GetEnumNames())
                .AppendJoin(
                    ' ',
                    type.GetEnumValuesAsUnderlyingType()
                        .Cast<IFormattable>()
                        .Select(static value => value.ToString(null, CultureInfo.InvariantCulture))
                );
        }
        foreach (FieldInfo field in type.GetFields(Instance))
        {
            var authored = field.GetCustomAttribute<AuthoredAttribute>();
            if (type.IsAssignableTo(typeof(EngineObject)) && authored is null)
                continue;
            // Missing objects are only reported if the field isn't optional.
            text.Append(field).Append(authored?.IsOptional(field));
            ReachShape(field.FieldType, reached);
        }
        if (type.BaseType is { } above)
            ReachShape(above, reached);
        var overrides = new List<(MemberInfo, MemberInfo)>();
        if (!IsOwn(type))
            return new Node(HashOf(text), reached, overrides);
        foreach (ConstructorInfo constructor in type.GetConstructors(DeclaredMembers))
            reached.Add(constructor);
        if (type.IsAssignableTo(typeof(IBeforeStore)))
            foreach (MethodInfo hook in type.GetInterfaceMap(typeof(IBeforeStore)).TargetMethods)
                reached.Add(hook);
        if (type.IsAbstract)
            return new Node(HashOf(text), reached, overrides);
        foreach (MethodInfo method in type.GetMethods(Instance))
            if (method.IsVirtual)
                Answer(method, method);
        foreach (InterfaceMapping map in type.GetInterfaces().Select(type.GetInterfaceMap))
        {
            for (int i = 0; i < map.TargetMethods.Length; i++)
                Answer(map.InterfaceMethods[i], map.TargetMethods[i]);
        }
        return new Node(HashOf(text), reached, overrides);

        void Answer(MethodInfo called, MethodInfo method)
        {
            MethodBase first = FindFirstDeclaration(called);
            if (!IsOwn(method.DeclaringType))
                return;
            if (IsOwn(first.DeclaringType))
                overrides.Add((first, method));
            // Libraries may call overrides of library methods, such as ToString.
            else if (!type.IsAssignableTo(typeof(EngineObject)))
                reached.Add(method);
        }
    }

    private static string HashOf(StringBuilder text) => ContentHash.Of(Encoding.UTF8.GetBytes(text.ToString())).ToString();
}
