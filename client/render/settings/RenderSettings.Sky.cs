using Zorvik.Graphics;

namespace Zorvik.Rendering;

// The sky as one sees it, and as surfaces mirror it.
public partial class RenderSettings
{
    public const int GlobalReflectionMaxSize = 2048;

    private Skydome? _skydomeCreator;

    public SceneObject? SkydomeModel { get => _skydomeModel == null ? null : _skydomeModel; set => _skydomeModel = value; }

    /// <summary>The sun turns with the dome.</summary>
    public bool UseSkydomeRotation { get => _useSkydomeRotation; set => _useSkydomeRotation = value; }

    /// <summary>How the sky is turned about each axis, in degrees.</summary>
    public virtual Vector3 SkydomeRotation { get => _skydomeRotation; set => _skydomeRotation = value; }

    /// <summary>A cube of the surroundings, for all that has no reflection of its own.</summary>
    public Texture? GlobalReflection { get => _globalReflection == null ? null : _globalReflection; set => _globalReflection = value; }

    /// <summary>The surroundings blurred for surfaces that aren't smooth. Who draws them leaves them here for the others.</summary>
    public RenderTexture? RoughRenderTexture { get; set; }

    /// <summary>The dome that is shown.</summary>
    public SceneObject? Skydome { get; private set; }

    protected virtual void SetGlobalReflection()
    {
        if (GlobalReflection is { Width: > GlobalReflectionMaxSize })
        {
            Logger.LogError(GetType().Name, $"Cannot set a global reflection with a size above {GlobalReflectionMaxSize}!");
            _globalReflection = null;
        }
        // Without one nothing is mirrored, least of all the surroundings of the level before.
        Shader.Globals.SetTexture(Uniforms.GlobalReflectionProperty, GlobalReflection);
        Shader.Globals.SetMatrix(Uniforms.GlobalReflectionMatrixProperty, Matrix4x4.Rotate(Quaternion.Euler(SkydomeRotation)).Inverse);
    }

    protected virtual void CreateSkybox()
    {
        if (LevelBehaviour.CurrentLevel is null) return;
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
        if (SkydomeModel is not { } model) return;
        _skydomeCreator ??= new Skydome();
        Skydome = _skydomeCreator.Create(Transform, model, SkydomeRotation, destroyChildren: true);
    }
}
