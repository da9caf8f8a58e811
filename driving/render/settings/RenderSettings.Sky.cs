using Zorvik.Graphics;
using Zorvik.TrackCommon;

namespace Zorvik.Rendering;

// The visible sky, and the sky in reflections.
public partial class RenderSettings
{
    public const int GlobalReflectionMaxSize = 2048;

    private Skydome? _skydomeCreator;

    public SceneObject? SkydomeModel
    {
        get => _skydomeModel.Alive;
        set => _skydomeModel = value;
    }

    /// <summary>Whether the sun rotates with the dome.</summary>
    public bool UseSkydomeRotation
    {
        get => _useSkydomeRotation;
        set => _useSkydomeRotation = value;
    }

    /// <summary>The rotation of the sky about each axis, in degrees.</summary>
    public virtual Vector3 SkydomeRotation
    {
        get => _skydomeRotation;
        set => _skydomeRotation = value;
    }

    /// <summary>A cube map of the surroundings, for reflections that aren't drawn at runtime.</summary>
    public Texture? GlobalReflection
    {
        get => _globalReflection.Alive;
        set => _globalReflection = value;
    }

    /// <summary>The blurred surroundings for rough surfaces, created when they are first needed and then shared.</summary>
    public RenderTexture? RoughRenderTexture { get; set; }

    /// <summary>The visible dome.</summary>
    public SceneObject? Skydome { get; private set; }

    protected virtual void SetGlobalReflection()
    {
        if (GlobalReflection is { Width: > GlobalReflectionMaxSize })
        {
            Logger.LogError(GetType().Name, $"Cannot set a global reflection with a size above {GlobalReflectionMaxSize}!");
            _globalReflection = null;
        }
        // Null removes the previous level's texture.
        Shader.Globals.SetTexture(Uniforms.GlobalReflectionProperty, GlobalReflection);
        Shader.Globals.SetMatrix(Uniforms.GlobalReflectionMatrixProperty, Matrix4x4.Rotate(Quaternion.Euler(SkydomeRotation)).Inverse);
    }

    protected virtual void CreateSkybox()
    {
        if (!TrackPlugin.Proxy.HasLevel)
            return;
        if (Skydome != null)
        {
            _skydomeCreator!.SetTransform();
            return;
        }
        if (_skydomeCreator is not null)
        {
            Skydome = null;
            _skydomeCreator.Destroy();
        }
        if (SkydomeModel is not { } model)
            return;
        _skydomeCreator ??= new Skydome();
        Skydome = _skydomeCreator.Create(Transform, model, SkydomeRotation, destroyChildren: true);
    }
}
