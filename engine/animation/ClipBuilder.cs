using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Builds a clip step by step: <c>new ClipBuilder("Open", panel).Fade(panel, 0f, 1f, 0.2f).At(0.1f).Pop(badge).At(0.5f).Call(panel.Finish)</c>. Each
/// step begins at the time of the last <see cref="At"/>. Paths, properties and methods are taken from the objects themselves, so renames are safe.
/// </summary>
public sealed class ClipBuilder(string name, Component root)
{
    private readonly AnimationClip _clip = new(name);
    private readonly Dictionary<(string Path, AnimatedProperty Property, int Part), AnimationCurve> _curves = [];
    private float _time;

    public static implicit operator AnimationClip(ClipBuilder builder) => builder.Build();

    public ClipBuilder At(float time)
    {
        _time = time;
        return this;
    }

    /// <summary>Animates the opacity of the target's canvas group, or of its graphic if it has no group.</summary>
    public ClipBuilder Fade(Component target, float from, float to, float seconds, Ease ease = Ease.OutQuad)
    {
        if (target.GetComponent<CanvasGroup>() is { } group)
            return Change(group, Animated.Alpha, from, to, seconds, ease);
        if (target.GetComponent<Graphic>() is not { } graphic)
            throw new ArgumentException($"{target.Name} has neither a group nor a graphic to fade", nameof(target));
        Add(graphic, Animated.Color, 3, from, to, seconds, ease);
        return this;
    }

    /// <summary>Moves a rectangle. Both offsets are relative to its current position.</summary>
    public ClipBuilder Slide(Component target, Vector2 from, Vector2 to, float seconds, Ease ease = Ease.OutCubic)
    {
        var rect = (UiRect)target.Transform;
        return Change(rect, Animated.AnchoredPosition, rect.AnchoredPosition + from, rect.AnchoredPosition + to, seconds, ease);
    }

    /// <summary>Scales up to the current size, overshooting a little.</summary>
    public ClipBuilder Pop(Component target, float seconds = 0.3f, float from = 0f, Ease ease = Ease.OutBack) =>
        Change(target.Transform, Animated.LocalScale, target.Transform.LocalScale * from, target.Transform.LocalScale, seconds, ease);

    /// <summary>Animates any property from one value to another.</summary>
    public ClipBuilder Change<TComponent, TValue>(
        TComponent target,
        AnimatedProperty<TComponent, TValue> property,
        TValue from,
        TValue to,
        float seconds,
        Ease ease = Ease.InOutQuad
    )
        where TComponent : Component
        where TValue : unmanaged
    {
        Vector4 start = AnimatedProperty<TComponent, TValue>.Pack(from);
        Vector4 end = AnimatedProperty<TComponent, TValue>.Pack(to);
        for (int part = 0; part < property.Parts; part++)
            Add(target, property, part, start[part], end[part], seconds, ease);
        return this;
    }

    /// <summary>Calls a method of a component on the animated object.</summary>
    public ClipBuilder Call(Action method) => AddCall(method, null);

    public ClipBuilder Call(Action<int> method, int argument) => AddCall(method, argument);

    public ClipBuilder Call(Action<float> method, float argument) => AddCall(method, argument);

    public ClipBuilder Call(Action<string> method, string argument) => AddCall(method, argument);

    public ClipBuilder Call<T>(Action<T> method, T argument)
        where T : EngineObject
    {
        return AddCall(method, argument);
    }

    /// <summary>Calls a method of a component that is only added later: <c>Call&lt;Relay&gt;(relay => relay.PlayFx)</c>.</summary>
    public ClipBuilder Call<T>(Func<T, Action> method)
        where T : Component
    {
        return AddCallOf(method(CreateUninitialized<T>()), null);
    }

    public ClipBuilder Call<T>(Func<T, Action<int>> method, int argument)
        where T : Component
    {
        return AddCallOf(method(CreateUninitialized<T>()), argument);
    }

    public ClipBuilder Call<T>(Func<T, Action<string>> method, string argument)
        where T : Component
    {
        return AddCallOf(method(CreateUninitialized<T>()), argument);
    }

    public AnimationClip Build()
    {
        foreach (((string path, AnimatedProperty property, int part), AnimationCurve curve) in _curves)
            _clip.SetCurve(path, property.Component, $"{property.Name}.{"xyzw"[part]}", curve);
        return _clip;
    }

    private void Add(Component target, AnimatedProperty property, int part, float from, float to, float seconds, Ease ease)
    {
        (string, AnimatedProperty, int) place = (PathTo(target), property, part);
        if (!_curves.TryGetValue(place, out AnimationCurve? curve))
        {
            curve = new AnimationCurve();
            _curves[place] = curve;
        }
        if (curve.Length > 0 && curve[^1].Time > _time)
            throw new InvalidOperationException($"{_clip.Name} animates {target.Name}'s {property.Name} twice at {_time} s");
        ease.AddTo(curve, _time, seconds, from, to);
    }

    private string PathTo(Component target)
    {
        string path = "";
        for (Transform? at = target.Transform; at is not null; at = at.Parent)
        {
            if (ReferenceEquals(at, root.Transform))
                return path;
            path = path.Length == 0 ? at.Name : $"{at.Name}/{path}";
        }
        throw new ArgumentException($"{target.Name} isn't below {root.Name}, which {_clip.Name} animates", nameof(target));
    }

    private ClipBuilder AddCall(Delegate method, object? argument)
    {
        if (method.Target is not Component target || !ReferenceEquals(target.SceneObject, root.SceneObject))
            throw new ArgumentException($"{_clip.Name} can only call components of {root.Name}, which it animates", nameof(method));
        return AddCallOf(method, argument);
    }

    private ClipBuilder AddCallOf(Delegate method, object? argument)
    {
        _clip.AddEvent(new ClipEvent(_time, method.Method.Name, argument));
        return this;
    }

    /// <summary>Creates an instance without running its constructor, only to get the names of its methods.</summary>
    private static T CreateUninitialized<T>() => (T)RuntimeHelpers.GetUninitializedObject(typeof(T));
}
