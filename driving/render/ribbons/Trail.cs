/*
 * Builds a ribbon mesh along a cubic Bézier curve and shows a chosen part of it through shader
 * properties. `Create` runs on the first frame if `_createOnStart` is set, or when other code
 * calls it; it computes the curve, adds the renderer and filter once, fills a private copy of the
 * material and replaces the mesh. Changes of shape or width wait for the next `Create`, while
 * completion, fades and colour reach the material copy at once. `GetBezierPosition` reads the
 * curve of the last `Create`.
 */
using Zorvik.Common;
using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>A ribbon along a curve, which can be shown partially, from its start on.</summary>
public sealed class Trail : Component
{
    public const string RadiusPropertyName = "_Radius";
    public const string CompletionPropertyName = "_Completion";
    public const string ColorPropertyName = "_Color";
    public const string StartExtremityFadePropertyName = "_StartExtremityFade";
    public const string EndExtremityFadePropertyName = "_EndExtremityFade";

    [Authored]
    internal bool _createOnStart = true;

    // The ends of the ribbon in local space.
    [Authored]
    internal Vector3 _positionStart;

    [Authored]
    internal Vector3 _positionEnd = new(100f, 0f, 0f);

    // The curve's control points, relative to the ends.
    [Authored]
    internal Vector3 _tangentStart = new(0f, 20f, 0f);

    [Authored]
    internal Vector3 _tangentEnd = new(0f, 20f, 0f);

    [Authored]
    internal float _trailWidth = 2f;

    [Authored]
    internal int _subDivisionCount = 20;

    [Authored]
    internal float _completion = 1f;

    [Authored]
    internal float _startExtremityFade = 0.1f;

    [Authored]
    internal float _endExtremityFade = 0.1f;

    [Authored]
    internal Color _color = Color.White;

    [Authored]
    internal Material? _material;

    /// <summary>
    /// Set by the first `Create`, so that later calls reuse the renderer, the filter and the
    /// material copy instead of adding more.
    /// </summary>
    private bool _meshComponantsInitialized;
    private Bezier _bezier;
    /// <summary>
    /// Null until the first `Create`, and afterwards too if `_material` was null then. While it is
    /// null, the setters only store their values.
    /// </summary>
    private Material? _instanceMaterial;
    private MeshFilter? _meshFilter;
    private PropertyId _radiusPropertyID;
    private PropertyId _completionPropertyID;
    private PropertyId _colorPropertyID;
    private PropertyId _startExtremityFadePropertyID;
    private PropertyId _endExtremityFadePropertyID;

    public bool CreateOnStart
    {
        get => _createOnStart;
        set => _createOnStart = value;
    }

    // Changes take effect in the next call of `Create`. The material can't be changed after the first call.

    public Vector3 PositionStart
    {
        get => _positionStart;
        set => _positionStart = value;
    }

    public Vector3 PositionEnd
    {
        get => _positionEnd;
        set => _positionEnd = value;
    }

    public Vector3 TangentStart
    {
        get => _tangentStart;
        set => _tangentStart = value;
    }

    public Vector3 TangentEnd
    {
        get => _tangentEnd;
        set => _tangentEnd = value;
    }

    public float TrailWidth
    {
        get => _trailWidth;
        set => _trailWidth = value;
    }

    public int SubDivisionCount
    {
        get => _subDivisionCount;
        set => _subDivisionCount = value;
    }

    public Material? Material
    {
        get => _material;
        set => _material = value;
    }

    /// <summary>The visible fraction of the ribbon, from 0 to 1.</summary>
    public float Completion
    {
        get => _completion;
        // The value is passed on as it is, without a clamp. Before `Create` only the field
        // changes, and `Create` passes it to the shader later.
        set
        {
            _completion = value;
            Set(_completionPropertyID, value);
        }
    }

    // The fractions of the ribbon over which its ends fade.

    public float StartExtremityFade
    {
        get => _startExtremityFade;
        set
        {
            _startExtremityFade = value;
            Set(_startExtremityFadePropertyID, value);
        }
    }

    public float EndExtremityFade
    {
        get => _endExtremityFade;
        set
        {
            _endExtremityFade = value;
            Set(_endExtremityFadePropertyID, value);
        }
    }

    public Color Color
    {
        get => _color;
        set
        {
            _color = value;
            _instanceMaterial?.SetColor(_colorPropertyID, value);
        }
    }

    /// <summary>Returns a point of the ribbon in local space.</summary>
    public Vector3 GetBezierPosition(float time) => _bezier.GetPosition(time);

    /// <summary>Creates or recreates the ribbon.</summary>
    public void Create()
    {
        // The tangents are offsets, but the curve takes points. The default values give (0, 0, 0),
        // (0, 20, 0), (100, 20, 0) and (100, 0, 0), an arch that is 15 high in the middle.
        _bezier = new Bezier(_positionStart, _positionStart + _tangentStart, _positionEnd + _tangentEnd, _positionEnd);
        if (!_meshComponantsInitialized)
        {
            _meshComponantsInitialized = true;
            // Create may be called before OnWake.
            FindProperties();
            MeshRenderer renderer = SceneObject.AddComponent<MeshRenderer>();
            // The copy keeps this ribbon's values out of other objects with the same material.
            if (_material != null)
                renderer.SharedMaterial = _instanceMaterial = new Material(_material);
            _meshFilter = SceneObject.AddComponent<MeshFilter>();
        }
        // The width reaches the shader only here. The mesh doesn't depend on it, since it is
        // generated from just the curve and the subdivision count.
        Set(_radiusPropertyID, _trailWidth);
        // Assigning each property its own field runs the setter, which writes the value to the
        // material copy that may have just been created.
        Completion = _completion;
        Color = _color;
        StartExtremityFade = _startExtremityFade;
        EndExtremityFade = _endExtremityFade;
        // The previous mesh was generated for this ribbon alone, so it must go before its
        // reference is overwritten, or repeated calls would pile up meshes.
        if (_meshFilter!.SharedMesh is { } old)
            DestroyNow(old);
        _meshFilter.SharedMesh = GraphicsHelper.GenerateTrailMesh(_bezier, _subDivisionCount);
    }

    protected override void OnWake() => FindProperties();

    protected override void OnFirstFrame()
    {
        if (_createOnStart)
            Create();
    }

    protected override void OnDestroy()
    {
        // Without a filter `Create` never ran, so there is nothing to release.
        if (_meshFilter == null)
            return;
        // The mesh goes first because it is reached through the filter.
        DestroyNow(_meshFilter.SharedMesh);
        Destroy(_meshFilter);
        _meshFilter = null;
    }

    /// <summary>
    /// Runs in `OnWake` and again in the first `Create`, whichever comes first. Repeating it is
    /// harmless, as the names are constants.
    /// </summary>
    private void FindProperties()
    {
        _radiusPropertyID = RadiusPropertyName;
        _completionPropertyID = CompletionPropertyName;
        _colorPropertyID = ColorPropertyName;
        _startExtremityFadePropertyID = StartExtremityFadePropertyName;
        _endExtremityFadePropertyID = EndExtremityFadePropertyName;
    }

    private void Set(PropertyId property, float value) => _instanceMaterial?.SetFloat(property, value);
}
