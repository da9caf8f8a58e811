namespace Engine;

/// <summary>Types of the argument that a clip event passes to its method.</summary>
public enum ClipArgument
{
    None,
    Int,
    Float,
    Text,
    Object,
}

/// <summary>Calls a method by name at a given time of a clip, on every component of the animated object.</summary>
[Storable]
public sealed class ClipEvent
{
    [Authored]
    internal float _time;

    [Authored]
    internal string _method = "";

    [Authored]
    internal ClipArgument _kind;

    [Authored]
    internal int _int;

    [Authored]
    internal float _float;

    [Authored]
    internal string _text = "";

    [Authored]
    internal EngineObject? _object;

    private ClipEvent() { }

    /// <summary>Creates an event. The argument is an int, a float, a string, an engine object or null.</summary>
    public ClipEvent(float time, string method, object? argument = null)
    {
        _time = time;
        _method = method;
        switch (argument)
        {
            case null:
                break;
            case int number:
                _kind = ClipArgument.Int;
                _int = number;
                break;
            case float number:
                _kind = ClipArgument.Float;
                _float = number;
                break;
            case string text:
                _kind = ClipArgument.Text;
                _text = text;
                break;
            case EngineObject target:
                _kind = ClipArgument.Object;
                _object = target;
                break;
            default:
                throw new ArgumentException($"A clip event can't pass an argument of type {argument.GetType().Name}", nameof(argument));
        }
    }

    public float Time => _time;
    public string Method => _method;

    public object? Argument =>
        _kind switch
        {
            ClipArgument.Int => _int,
            ClipArgument.Float => _float,
            ClipArgument.Text => _text,
            ClipArgument.Object => _object,
            _ => null,
        };
}

/// <summary>The curve of one float of a property.</summary>
[Storable]
internal sealed class ClipCurve
{
    [Authored]
    public string Path = "";

    [Authored]
    public string Component = "";

    [Authored]
    public string Property = "";

    [Authored]
    public int Part;

    [Authored]
    public AnimationCurve Curve = new();
}

/// <summary>The values of a reference property, each with its time.</summary>
[Storable]
internal sealed class ClipSteps
{
    [Authored]
    public string Path = "";

    [Authored]
    public string Component = "";

    [Authored]
    public string Property = "";

    [Authored]
    public float[] Times = [];

    [Authored]
    public EngineObject?[] Values = [];
}

/// <summary>Animates an object and its children. Several players can share a clip.</summary>
public sealed class AnimationClip : EngineObject
{
    private const string VectorComponents = "xyzw";
    private const string ColorComponents = "rgba";

    [Authored]
    internal List<ClipCurve> _curves = [];

    [Authored]
    internal List<ClipSteps> _steps = [];

    [Authored]
    internal List<ClipEvent> _events = [];

    [Authored]
    internal WrapMode _wrapMode;

    private float _length = -1f;

    public AnimationClip() { }

    public AnimationClip(string name) => Name = name;

    /// <summary>What happens at the clip's end. Default and Once stop there.</summary>
    public WrapMode WrapMode
    {
        get => _wrapMode;
        set => _wrapMode = value;
    }

    /// <summary>The clip's length in seconds, to the last key or event.</summary>
    public float Length => _length >= 0f ? _length : _length = Measure();

    public bool IsEmpty => _curves.Count + _steps.Count + _events.Count == 0;

    /// <summary>The events in chronological order.</summary>
    public IReadOnlyList<ClipEvent> Events => _events;

    /// <summary>Incremented with every change, so that the animation players bind the clip again.</summary>
    internal int Version { get; private set; }

    /// <summary>Sets the curve for one float of a property, such as "localScale.x". Null removes the curve.</summary>
    /// <param name="path">Path of the animated child; "" for the object itself.</param>
    public void SetCurve(string path, Type component, string property, AnimationCurve? curve)
    {
        (string name, int part) = Split(property);
        if (AnimatedProperty.Find(name, component) is not { } animated || part >= Math.Max(animated.Parts, 1))
        {
            Log.Error($"The clip {Name} can't animate {property}: {component.Name} has no such animated property", this);
            return;
        }
        _curves.RemoveAll(old => old.Path == path && old.Component == component.Name && old.Property == name && old.Part == part);
        if (curve is not null)
        {
            _curves.Add(
                new ClipCurve
                {
                    Path = path,
                    Component = component.Name,
                    Property = name,
                    Part = part,
                    Curve = curve,
                }
            );
        }
        MarkChanged();
    }

    /// <summary>Sets the curves for the floats of a property, in order. Null curves are skipped.</summary>
    public void SetCurves<TComponent, TValue>(
        string path,
        AnimatedProperty<TComponent, TValue> property,
        params ReadOnlySpan<AnimationCurve?> curves
    )
        where TComponent : Component
        where TValue : unmanaged
    {
        for (int i = 0; i < curves.Length; i++)
            if (curves[i] is { } curve)
                SetCurve(path, typeof(TComponent), $"{property.Name}.{VectorComponents[i]}", curve);
    }

    /// <summary>Sets the values of a reference, such as an image's sprite, at the given times.</summary>
    public void SetSteps<TComponent, TObject>(
        string path,
        AnimatedReference<TComponent, TObject> property,
        params ReadOnlySpan<(float Time, TObject? Value)> steps
    )
        where TComponent : Component
        where TObject : EngineObject
    {
        string component = typeof(TComponent).Name;
        _steps.RemoveAll(old => old.Path == path && old.Component == component && old.Property == property.Name);
        var added = new ClipSteps
        {
            Path = path,
            Component = component,
            Property = property.Name,
            Times = new float[steps.Length],
            Values = new EngineObject?[steps.Length],
        };
        for (int i = 0; i < steps.Length; i++)
            (added.Times[i], added.Values[i]) = steps[i];
        Array.Sort(added.Times, added.Values);
        if (steps.Length > 0)
            _steps.Add(added);
        MarkChanged();
    }

    public void AddEvent(ClipEvent added)
    {
        int place = _events.Count;
        while (place > 0 && _events[place - 1].Time > added.Time)
            place--;
        _events.Insert(place, added);
        MarkChanged();
    }

    /// <summary>Applies the clip's pose at a given time to an object. Not for objects with an animation player.</summary>
    public void Sample(SceneObject target, float time)
    {
        var pose = new Pose(target);
        pose.Add(pose.Bind(this), Wrap(time, _wrapMode), 1f);
        pose.Write();
    }

    /// <summary>Converts the total playing time to the time within the clip.</summary>
    internal float Wrap(double time, WrapMode mode)
    {
        float length = Length;
        if (length <= 0f)
            return 0f;
        switch (mode)
        {
            case WrapMode.Loop:
                return (float)(time - Math.Floor(time / length) * length);
            case WrapMode.PingPong:
                double there = time - Math.Floor(time / (2.0 * length)) * 2.0 * length;
                return (float)(there <= length ? there : 2.0 * length - there);
            default:
                return (float)Math.Clamp(time, 0.0, length);
        }
    }

    private static (string Name, int Part) Split(string property)
    {
        if (property.Length < 3 || property[^2] != '.')
            return (property, 0);
        int part = Math.Max(VectorComponents.IndexOf(property[^1]), ColorComponents.IndexOf(property[^1]));
        return part < 0 ? (property, 0) : (property[..^2], part);
    }

    private void MarkChanged()
    {
        _length = -1f;
        Version++;
    }

    private float Measure()
    {
        float length = 0f;
        foreach (ClipCurve curve in _curves)
            if (curve.Curve.Length > 0)
                length = MathF.Max(length, curve.Curve[^1].Time);
        foreach (ClipSteps steps in _steps)
            if (steps.Times.Length > 0)
                length = MathF.Max(length, steps.Times[^1]);
        if (_events.Count > 0)
            length = MathF.Max(length, _events[^1].Time);
        return length;
    }
}
