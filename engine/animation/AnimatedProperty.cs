using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>A property of a component that clips and tweens can animate.</summary>
public abstract class AnimatedProperty
{
    private static readonly Dictionary<string, List<AnimatedProperty>> _byName = [];

    private protected AnimatedProperty(string name, Type component, int parts)
    {
        Name = name;
        Component = component;
        Parts = parts;
        lock (_byName)
        {
            if (!_byName.TryGetValue(name, out List<AnimatedProperty>? same))
            {
                same = [];
                _byName[name] = same;
            }
            if (same.Exists(other => other.Component == component))
                throw new ArgumentException($"{component.Name} already has an animated property {name}");
            same.Add(this);
        }
    }

    public string Name { get; }

    /// <summary>The component class that has the property.</summary>
    public Type Component { get; }

    /// <summary>Number of floats in the value; 0 for references, which change in steps.</summary>
    public int Parts { get; }

    /// <summary>Whether the value consists of angles. When clips are blended, each angle turns the shorter way round.</summary>
    internal bool IsAngle { get; private protected init; }

    /// <summary>Registers a property whose value consists of one to four floats, for example a colour.</summary>
    public static AnimatedProperty<TComponent, TValue> Define<TComponent, TValue>(
        string name,
        Func<TComponent, TValue> read,
        Action<TComponent, TValue> write,
        bool isAngle = false
    )
        where TComponent : Component
        where TValue : unmanaged
    {
        return new(name, read, write, isAngle);
    }

    /// <summary>Registers a property that holds a reference, such as an image's sprite.</summary>
    public static AnimatedReference<TComponent, TObject> DefineReference<TComponent, TObject>(
        string name,
        Action<TComponent, TObject?> write
    )
        where TComponent : Component
        where TObject : EngineObject
    {
        return new(name, write);
    }

    /// <summary>Finds a property of a component class by name. Also searches the base classes, then the subclasses.</summary>
    internal static AnimatedProperty? Find(string name, Type component)
    {
        Animated.Load();
        AnimatedProperty? ofHeir = null;
        lock (_byName)
        {
            if (!_byName.TryGetValue(name, out List<AnimatedProperty>? same))
                return null;
            foreach (AnimatedProperty property in same)
            {
                if (property.Component.IsAssignableFrom(component))
                    return property;
                if (component.IsAssignableFrom(property.Component))
                    ofHeir = property;
            }
        }
        return ofHeir;
    }

    internal abstract Vector4 Read(Component target);
    internal abstract void Write(Component target, Vector4 value);

    internal virtual void WriteReference(Component target, EngineObject? value) =>
        throw new InvalidOperationException($"{Name} isn't a reference");
}

/// <summary>A property whose value is made of floats.</summary>
public sealed class AnimatedProperty<TComponent, TValue> : AnimatedProperty
    where TComponent : Component
    where TValue : unmanaged
{
    private readonly Func<TComponent, TValue> _read;
    private readonly Action<TComponent, TValue> _write;

    internal AnimatedProperty(string name, Func<TComponent, TValue> read, Action<TComponent, TValue> write, bool isAngle)
        : base(name, typeof(TComponent), Unsafe.SizeOf<TValue>() / sizeof(float))
    {
        if (Parts is < 1 or > 4)
            throw new ArgumentException($"{name} must consist of one to four floats");
        _read = read;
        _write = write;
        IsAngle = isAngle;
    }

    internal static Vector4 Pack(TValue value)
    {
        Vector4 packed = default;
        Unsafe.As<Vector4, TValue>(ref packed) = value;
        return packed;
    }

    internal override Vector4 Read(Component target) => Pack(_read((TComponent)target));

    internal override void Write(Component target, Vector4 value) => _write((TComponent)target, Unsafe.As<Vector4, TValue>(ref value));
}

/// <summary>A property that holds a reference, which a clip switches at given times.</summary>
public sealed class AnimatedReference<TComponent, TObject> : AnimatedProperty
    where TComponent : Component
    where TObject : EngineObject
{
    private readonly Action<TComponent, TObject?> _write;

    internal AnimatedReference(string name, Action<TComponent, TObject?> write)
        : base(name, typeof(TComponent), 0) => _write = write;

    internal override Vector4 Read(Component target) => default;

    internal override void Write(Component target, Vector4 value) { }

    internal override void WriteReference(Component target, EngineObject? value) => _write((TComponent)target, value as TObject);
}
