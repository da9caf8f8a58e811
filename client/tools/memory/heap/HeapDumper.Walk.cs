using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using Zorvik.MemoryProfiler;
using Zorvik.TrackNetwork;
using Component = Engine.Component;

// Walks from each object to the objects that it references.
public static partial class HeapDumper
{
    private static readonly string[] _rejectedNameSpaces =
    [
        "System.Globalization",
        "System.Threading",
        "System.Reflection",
        "System.Text",
        "Zorvik.MemoryProfiler",
        "Engine.Editor",
    ];

    private static readonly Type[] _rejectedTypes =
    [
        typeof(object),
        typeof(string),
        typeof(DateTime),
        typeof(HeapDumper),
        typeof(MemoryManager),
    ];

    /// <summary>The fields to read, by type. Inherited fields come last.</summary>
    private static readonly Dictionary<Type, FieldInfo[]> _fields = [];

    /// <summary>
    /// Objects whose fields still have to be read. Replaces recursion, because reference chains can be longer than the call stack allows.
    /// </summary>
    private static readonly Stack<object> _waiting = new();

    /// <summary>References that are recorded later, because they are nested so deeply that the call stack would overflow.</summary>
    private static readonly Stack<(object? Instance, object? Parent, string Name, object? Value, bool Recursive)> _postponed = new();
    private static bool _isWalking;

    /// <summary>Records a reference to an object and follows the object's own references.</summary>
    /// <param name="parentFieldValue">
    /// The value of the parent's field. This is either the object itself or, for example, a list that contains the object.
    /// </param>
    public static void Dump(object? instance, object? parent, string parentFieldName, object? parentFieldValue, bool recursive)
    {
        Visit(instance, parent, parentFieldName, parentFieldValue, recursive);
        if (_isWalking)
            return;
        _isWalking = true;
        try
        {
            while (true)
            {
                if (_postponed.TryPop(out (object? Instance, object? Parent, string Name, object? Value, bool Recursive) late))
                    Visit(late.Instance, late.Parent, late.Name, late.Value, late.Recursive);
                else if (_waiting.TryPop(out object? next))
                    DumpFields(next);
                else
                    break;
            }
        }
        finally
        {
            _isWalking = false;
        }
    }

    /// <summary>Records that the parent references the object. Returns whether to follow the object's own references.</summary>
    public static bool TryAdd(object? instance, object? parent, string parentFieldName, object? parentFieldValue, bool recursive)
    {
        if (instance is null || instance.GetType() == typeof(MemoryManager))
            return false;
        if (instance is ValueType or string)
            return true;
        bool isNew = !_instances.TryGetValue(instance, out Parents? parents);
        if (parents is null)
            _instances.Add(instance, parents = new Parents { Name = Tools.GetText(instance) });
        if (parent is null || ReferenceEquals(parent, instance) || !parents.InstancesSet.Add(parent))
            return isNew;
        parents.Instances.Add(parent);
        parents.FieldNames.Add(parentFieldName);
        parents.FieldValues.Add(parentFieldValue);
        return recursive;
    }

    public static bool AcceptType(Type type)
    {
        if (Tools.IsPlain(type) || Array.IndexOf(_rejectedTypes, type) >= 0 || type.DeclaringType == typeof(HeapDumper))
            return false;
        return type.Namespace is not { } nameSpace
            || !Array.Exists(_rejectedNameSpaces, rejected => nameSpace.StartsWith(rejected, StringComparison.Ordinal));
    }

    public static void DumpFields(object instance)
    {
        foreach (FieldInfo field in FindFields(instance.GetType()))
        {
            try
            {
                object? value = field.GetValue(instance);
                Dump(value, instance, field.Name, value, recursive: true);
            }
            catch (Exception)
            {
                // Continue with the other fields.
            }
        }
    }

    private static void Visit(object? instance, object? parent, string name, object? value, bool recursive)
    {
        if (!RuntimeHelpers.TryEnsureSufficientExecutionStack())
        {
            _postponed.Push((instance, parent, name, value, recursive));
            return;
        }
        if (IsNull(instance) || DumpIAsyncRef(instance!, parent, name, value, recursive))
            return;
        bool isNew = !_instances.ContainsKey(instance!);
        if (!TryAdd(instance, parent, name, value, recursive))
            return;
        try
        {
            // Read containers again for each new parent, because their content is recorded as referenced by that parent.
            if (
                DumpTransform(instance!, parent, name, value)
                || DumpDelegate(instance!, parent, name, value)
                || DumpArray(instance!, parent, name, value)
                || DumpIEnumerable(instance!, parent, name, value)
                || DumpMaterial(instance!, parent, name, value)
                || DumpKeyValuePair(instance!, parent, name, value)
                || DumpPair(instance!, parent, name, value)
                || DumpWeakReference(instance!, parent, name, value)
                || instance is Mesh or Texture or MemberInfo
            )
                return;
            if (EngineObjectParser.IsScript(instance!.GetType()) || instance is DataAsset)
                Wait();
            else if (
                DumpRenderer(instance, parent, name, value)
                || DumpMeshFilter(instance, parent, name, value)
                || DumpMeshCollider(instance, parent, name, value)
                || DumpCamera(instance, parent, name, value)
                || instance is Component
                || DumpSceneObject(instance, parent, name, value)
            )
                return;
            else if (instance is ValueType)
                DumpValue(instance, parent, name);
            else
                Wait();
        }
        catch (Exception)
        {
            // Ignore objects that were changed or closed meanwhile.
        }

        void Wait()
        {
            if (isNew)
                _waiting.Push(instance);
        }
    }

    /// <summary>Records the references in a value type. They count as references of the object that contains the value.</summary>
    private static void DumpValue(object instance, object? parent, string name)
    {
        foreach (FieldInfo field in FindFields(instance.GetType()))
        {
            object? value = field.GetValue(instance);
            Dump(value, parent, $"{name}.{field.Name}", value, recursive: true);
        }
    }

    /// <summary>If the object is a reference to a content bundle, also records the assets that were loaded from the bundle.</summary>
    private static bool DumpIAsyncRef(object instance, object? parent, string name, object? value, bool recursive)
    {
        if (instance is not IAsyncRef reference)
            return false;
        if (reference.Resource is not { FilePath.Length: > 0 } resource)
            return true;
        bool isNew = !_instances.ContainsKey(reference);
        TryAdd(reference, parent, name, value, recursive);
        if (!isNew)
            return true;
        Dump(resource.Assets, reference, "Assets", reference, recursive: true);
        Dump(resource.Asset, reference, "Asset", reference, recursive: true);
        foreach (IAsyncRef above in resource.ParentRefs)
            Dump(above, reference, "ParentRefs", reference, recursive: true);
        return true;
    }

    private static bool DumpTransform(object instance, object? parent, string name, object? value)
    {
        if (instance is not Transform transform)
            return false;
        Dump(transform.SceneObject, parent, name, value, recursive: true);
        return true;
    }

    private static bool DumpDelegate(object instance, object? parent, string name, object? value)
    {
        if (instance is not Delegate chain)
            return false;
        foreach (Delegate each in chain.GetInvocationList())
            Dump(each.Target, parent, name, value, recursive: true);
        return true;
    }

    private static bool DumpArray(object instance, object? parent, string name, object? value)
    {
        if (instance is not Array array)
            return false;
        if (Tools.HasNoReferences(array.GetType().GetElementType()!))
            return true;
        foreach (object? element in array)
            Dump(element, parent, name, value, recursive: true);
        return true;
    }

    private static bool DumpIEnumerable(object instance, object? parent, string name, object? value)
    {
        if (instance is string)
            return true;
        if (instance is not IEnumerable items || !Tools.HasCount(instance.GetType()))
            return false;
        if (instance.GetType() is { IsGenericType: true } type && type.GetGenericArguments().All(Tools.HasNoReferences))
            return true;
        foreach (object? item in items)
            Dump(item, parent, name, value, recursive: true);
        return true;
    }

    private static bool DumpMaterial(object instance, object? parent, string name, object? value)
    {
        if (instance is not Material material)
            return false;
        foreach (string property in _texturesProperties)
            if (material.HasProperty(property))
                Dump(material.GetTexture(property), material, name, value, recursive: true);
        return true;
    }

    private static bool DumpKeyValuePair(object instance, object? parent, string name, object? value) =>
        DumpFieldPair(instance, "KeyValuePair`", "Key", "Value", parent, name, value);

    private static bool DumpPair(object instance, object? parent, string name, object? value) =>
        DumpFieldPair(instance, "Pair`", "First", "Second", parent, name, value);

    private static bool DumpFieldPair(object instance, string kind, string first, string second, object? parent, string name, object? value)
    {
        Type type = instance.GetType();
        if (!type.Name.StartsWith(kind, StringComparison.Ordinal))
            return false;
        Dump(type.GetProperty(first)!.GetValue(instance), parent, name, value, recursive: true);
        Dump(type.GetProperty(second)!.GetValue(instance), parent, name, value, recursive: true);
        return true;
    }

    private static bool DumpWeakReference(object instance, object? parent, string name, object? value)
    {
        if (instance is not WeakReference { Target: { } target })
            return false;
        Dump(target, parent, name, value, recursive: true);
        return true;
    }

    private static bool DumpRenderer(object instance, object? parent, string name, object? value)
    {
        if (DumpCanvasRenderer(instance, parent, name, value))
            return true;
        if (instance is not Renderer renderer)
            return false;
        foreach (Material? material in renderer.SharedMaterials)
            Dump(material, parent, name, value, recursive: true);
        return true;
    }

    private static bool DumpCanvasRenderer(object instance, object? parent, string name, object? value)
    {
        if (instance is not CanvasRenderer renderer)
            return false;
        foreach (Material? material in renderer.SharedMaterials)
            Dump(material, parent, name, value, recursive: true);
        return true;
    }

    private static bool DumpMeshFilter(object instance, object? parent, string name, object? value)
    {
        if (instance is not MeshFilter filter)
            return false;
        Dump(filter.SharedMesh, parent, name, value, recursive: true);
        return true;
    }

    private static bool DumpMeshCollider(object instance, object? parent, string name, object? value)
    {
        if (instance is not MeshCollider collider)
            return false;
        Dump(collider.Mesh, parent, name, value, recursive: true);
        return true;
    }

    private static bool DumpCamera(object instance, object? parent, string name, object? value)
    {
        if (instance is not Camera camera)
            return false;
        Dump(camera.TargetTexture, parent, name, value, recursive: true);
        return true;
    }

    /// <summary>
    /// Records the components of a scene object and its children as if the parent referenced them directly. For a part of a template, records the
    /// components of the whole template.
    /// </summary>
    private static bool DumpSceneObject(object instance, object? parent, string name, object? value)
    {
        if (instance is not SceneObject sceneObject)
            return false;
        if (!sceneObject)
            return true;
        bool isUnfinished = sceneObject.GetComponent<HierarchicalTemplateInstance>() is { } template && template.Compiled == null;
        SceneObject compiled = isUnfinished ? sceneObject : TrackTools.GetCompiledObject(sceneObject)!;
        bool isTemplate = !compiled.Scene.IsLoaded || compiled.Scene.Name.Length == 0;
        if (isTemplate)
            compiled = compiled.Transform.Root.SceneObject;
        foreach (Component component in compiled.GetComponentsInChildren<Component>(includeInactive: true))
            if (component is not Transform)
                Dump(component, parent, name, value, recursive: isTemplate);
        return true;
    }

    /// <summary>Returns the fields of a type. Each is logged only once, not for every object.</summary>
    private static FieldInfo[] FindFields(Type type)
    {
        if (_fields.TryGetValue(type, out FieldInfo[]? cached))
            return cached;
        const BindingFlags OwnFields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        List<FieldInfo> fields = [];
        Type? level = type;
        while (level is not null && level != typeof(RacingLineItem) && !EngineObjectParser.AreFieldsSkipped(level))
        {
            foreach (FieldInfo field in level.GetFields(OwnFields))
            {
                if (!AcceptType(field.FieldType) || Tools.HasNoReferences(field.FieldType))
                    continue;
                _logWriter?.WriteLine($"{level.FullName} : {field.Name}");
                fields.Add(field);
            }
            level = level.BaseType;
        }
        FieldInfo[] found = [.. fields];
        _fields[type] = found;
        return found;
    }

    private static bool IsNull(object? instance) => instance is null;
}
