namespace Engine;

/// <summary>A clip's curves, bound to the properties that they animate below one object.</summary>
internal sealed class ClipBinding(AnimationClip clip)
{
    public readonly AnimationClip Clip = clip;
    public readonly int Version = clip.Version;
    public readonly List<(AnimationCurve Curve, int Place)> Curves = [];
    public readonly List<(ClipSteps Steps, Component Target, AnimatedProperty Property)> Steps = [];

    /// <summary>Whether a child or component was missing when the clip was bound. It may be added later.</summary>
    public bool IsIncomplete;
}

/// <summary>Mixes the clips that play on one object, then writes each property once.</summary>
internal sealed class Pose(SceneObject root)
{
    private const int ComponentsPerSlot = 4;

    private struct Slot
    {
        public Component Target;
        public AnimatedProperty Property;

        /// <summary>The property's value before the clips were applied.</summary>
        public Vector4 BaseValue;
    }

    private readonly List<Slot> _slots = [];

    // Each slot has four entries, because a property has up to four floats. Sums and weights are for the current layer. Results are for the layers
    // below.
    private float[] _sums = [];
    private float[] _weights = [];
    private float[] _results = [];

    private bool[] _isSet = [];

    /// <summary>Binds a clip to the objects that it animates. The caller caches the result.</summary>
    public ClipBinding Bind(AnimationClip clip)
    {
        var binding = new ClipBinding(clip);
        foreach (ClipCurve curve in clip._curves)
        {
            if (Find(clip, curve.Path, curve.Component, curve.Property) is not { } found)
                binding.IsIncomplete = true;
            else if (found.Property.Parts > 0)
                binding.Curves.Add((curve.Curve, SlotOf(found.Target, found.Property) * ComponentsPerSlot + curve.Part));
        }
        foreach (ClipSteps steps in clip._steps)
        {
            if (Find(clip, steps.Path, steps.Component, steps.Property) is { } found)
                binding.Steps.Add((steps, found.Target, found.Property));
            else
                binding.IsIncomplete = true;
        }
        return binding;
    }

    /// <summary>Stores the current values, from which clips fade in.</summary>
    public void CaptureBaseValues()
    {
        for (int i = 0; i < _slots.Count; i++)
        {
            Slot slot = _slots[i];
            if (slot.Target.IsDestroyed)
                continue;
            slot.BaseValue = slot.Property.Read(slot.Target);
            _slots[i] = slot;
        }
    }

    public void Add(ClipBinding binding, float time, float weight)
    {
        if (weight <= 0f)
            return;
        foreach ((AnimationCurve curve, int place) in binding.Curves)
        {
            float value = curve.Evaluate(time);
            float before = _weights[place];
            if (before > 0f && _slots[place / ComponentsPerSlot].Property.IsAngle)
            {
                float mean = _sums[place] / before;
                value = mean + Maths.DeltaAngle(mean, value);
            }
            _sums[place] += value * weight;
            _weights[place] = before + weight;
        }
        // References can't be mixed. Only a clip with a weight of at least 0.5 sets them.
        if (weight < 0.5f)
            return;
        foreach ((ClipSteps steps, Component target, AnimatedProperty property) in binding.Steps)
        {
            int step = steps.Times.Length - 1;
            while (step > 0 && steps.Times[step] > time)
                step--;
            if (!target.IsDestroyed && steps.Times[step] <= time)
                property.WriteReference(target, steps.Values[step]);
        }
    }

    /// <summary>
    /// Blends the current layer over the layers below. If the weights for a property add up to less than 1, its base value fills the rest.
    /// </summary>
    public void EndLayer(float weight)
    {
        for (int place = 0; place < _slots.Count * ComponentsPerSlot; place++)
        {
            float share = _weights[place];
            if (share <= 0f)
                continue;
            float value = share >= 1f ? _sums[place] / share : _sums[place] + GetBaseValue(place) * (1f - share);
            float below = _isSet[place] ? _results[place] : GetBaseValue(place);
            _results[place] = weight >= 1f ? value : below + (value - below) * weight;
            _isSet[place] = true;
            _sums[place] = _weights[place] = 0f;
        }
    }

    public void Write()
    {
        for (int i = 0; i < _slots.Count; i++)
        {
            int first = i * ComponentsPerSlot;
            bool isTouched = false;
            for (int part = 0; part < ComponentsPerSlot; part++)
                isTouched |= _isSet[first + part] || _weights[first + part] > 0f;
            if (!isTouched)
                continue;
            Slot slot = _slots[i];
            Vector4 value = default;
            if (!slot.Target.IsDestroyed)
                value = slot.Property.IsAngle ? slot.BaseValue : slot.Property.Read(slot.Target);
            for (int part = 0; part < ComponentsPerSlot; part++)
            {
                int place = first + part;
                if (_isSet[place])
                    value[part] = _results[place];
                else if (_weights[place] > 0f)
                    value[part] = _sums[place] / _weights[place];
                _sums[place] = _weights[place] = 0f;
                _isSet[place] = false;
            }
            if (!slot.Target.IsDestroyed)
                slot.Property.Write(slot.Target, value);
        }
    }

    private float GetBaseValue(int place) => _slots[place / ComponentsPerSlot].BaseValue[place % ComponentsPerSlot];

    private (Component Target, AnimatedProperty Property)? Find(AnimationClip clip, string path, string component, string name)
    {
        Transform? at = path.Length == 0 ? root.Transform : root.Transform.Find(path);
        if (at is not null)
        {
            List<Component> components = at.SceneObject.Components;
            for (int i = 0; i < components.Count; i++)
            {
                Type type = components[i].GetType();
                if (IsOf(type, component) && AnimatedProperty.Find(name, type) is { } property && property.Component.IsAssignableFrom(type))
                    return (components[i], property);
            }
        }
        Log.Warning($"The clip {clip.Name} can't find {component}.{name} at {root.Name}/{path}", root);
        return null;
    }

    private static bool IsOf(Type type, string name)
    {
        for (Type? at = type; at is not null; at = at.BaseType)
            if (at.Name == name)
                return true;
        return false;
    }

    private int SlotOf(Component target, AnimatedProperty property)
    {
        for (int i = 0; i < _slots.Count; i++)
            if (ReferenceEquals(_slots[i].Target, target) && ReferenceEquals(_slots[i].Property, property))
                return i;
        _slots.Add(
            new Slot
            {
                Target = target,
                Property = property,
                BaseValue = property.Read(target),
            }
        );
        int places = _slots.Count * ComponentsPerSlot;
        if (places > _sums.Length)
        {
            int size = Math.Max(places, _sums.Length * 2);
            Array.Resize(ref _sums, size);
            Array.Resize(ref _weights, size);
            Array.Resize(ref _results, size);
            Array.Resize(ref _isSet, size);
        }
        return _slots.Count - 1;
    }
}
