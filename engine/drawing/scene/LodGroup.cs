namespace Engine;

/// <summary>A level of detail, and the smallest size at which it is shown, as a fraction of the view's height.</summary>
[Storable]
public struct Lod(float screenHeight, params Renderer[] renderers)
{
    [Authored]
    internal float _screenHeight = screenHeight;

    [Authored]
    internal Renderer[] _renderers = renderers;

    public readonly float ScreenHeight => _screenHeight;
    public readonly Renderer[] Renderers => _renderers;
}

/// <summary>Shows one of several versions of an object depending on its size in the view. Disabled renderers stay hidden.</summary>
public sealed class LodGroup : Component, IAfterLoad
{
    /// <summary>Factor for an object's size in the view. With it, a slow software renderer shows simpler levels at shorter distances.</summary>
    private const float SoftwareRendererBias = 0.6f;

    [Authored]
    internal Lod[] _lods = [];

    [Authored]
    internal Vector3 _localReferencePoint;

    [Authored]
    internal float _size = 1f;

    /// <summary>The point to which distances are measured, in local space.</summary>
    public Vector3 LocalReferencePoint
    {
        get => _localReferencePoint;
        set => _localReferencePoint = value;
    }

    /// <summary>The longest side of the group's bounding box, in local space.</summary>
    public float Size
    {
        get => _size;
        set => _size = value;
    }

    public int LodCount => _lods.Length;

    public Lod[] GetLods() => [.. _lods];

    /// <summary>Replaces all levels. The most detailed one comes first.</summary>
    public void SetLods(params ReadOnlySpan<Lod> lods)
    {
        Release();
        _lods = [.. lods];
        Link();
    }

    void IAfterLoad.AfterLoad() => Link();

    private void Link()
    {
        for (int level = 0; level < _lods.Length; level++)
        {
            foreach (Renderer renderer in _lods[level].Renderers)
            {
                if (renderer == null)
                    continue;
                if (!ReferenceEquals(renderer.LodGroup, this))
                    renderer.LodLevels = 0;
                renderer.LodGroup = this;
                renderer.LodLevels |= 1 << level;
            }
        }
    }

    /// <summary>Fits the size and the reference point to the renderers of all levels.</summary>
    public void RecalculateBounds()
    {
        Bounds? all = null;
        Matrix4x4 toLocal = Transform.WorldToLocal;
        foreach (Lod lod in _lods)
        {
            foreach (Renderer renderer in lod.Renderers)
            {
                if (renderer == null)
                    continue;
                Bounds local = renderer.Bounds.Transformed(toLocal);
                if (all is { } sum)
                {
                    sum.Encapsulate(local);
                    all = sum;
                }
                else
                    all = local;
            }
        }
        if (all is not { } bounds)
            return;
        _localReferencePoint = bounds.Center;
        _size = MathF.Max(bounds.Size.X, MathF.Max(bounds.Size.Y, bounds.Size.Z));
    }

    /// <summary>Returns the level to show, or -1 if the group is too small.</summary>
    /// <param name="factor">The fraction of the view's height that an object of 1 m fills at a distance of 1 m.</param>
    internal int LevelFor(Vector3 eye, float factor, bool isOrthographic)
    {
        Vector3 scale = Transform.LossyScale;
        float size = _size * MathF.Max(MathF.Abs(scale.X), MathF.Max(MathF.Abs(scale.Y), MathF.Abs(scale.Z)));
        float distance = isOrthographic ? 1f : MathF.Max(1e-4f, Vector3.Distance(eye, Transform.TransformPoint(_localReferencePoint)));
        float share = size * factor / distance * QualitySettings.LodBias * (QualitySettings.UsesDistantMeshes ? SoftwareRendererBias : 1f);
        for (int level = 0; level < _lods.Length; level++)
            if (share >= _lods[level].ScreenHeight)
                return Math.Min(Math.Max(level, QualitySettings.MaximumLodLevel), _lods.Length - 1);
        return -1;
    }

    protected override void OnDestroy() => Release();

    private void Release()
    {
        foreach (Lod lod in _lods)
        {
            foreach (Renderer renderer in lod.Renderers)
                if (renderer is not null && ReferenceEquals(renderer.LodGroup, this))
                    renderer.LodGroup = null;
        }
        _lods = [];
    }
}
