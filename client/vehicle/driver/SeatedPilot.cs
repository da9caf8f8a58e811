using System.Collections;
using Vehicle;
using Zorvik.Common;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Tools;

namespace Zorvik.Kivo.Race;

/// <summary>A driver in a car of a race or a menu, with a helmet.</summary>
public sealed class SeatedPilot
{
    public const string ANIMATED_PILOT_MODEL_RESOURCE_NAME = "pilot_anim";
    public const string PILOT_ROOT_PART_NAME = "H_Pilot";

    /// <summary>Position of the driver in cars without a seat.</summary>
    private static readonly Vector3 _tempAnimPilotLocation = new(0f, 0.231f, 0.475f);

    private readonly SceneObject? _helmetOrigin;
    private SceneObject? _helmetInstance;
    private IAsyncRef? _helmetBundleRef;

    private SeatedPilot(RacerModelControler model)
    {
        Model = model;
        _helmetOrigin = model
            .Transform.FindChildRecursively(KivoConstants.HELMET_MODEL_HIERARCHY_NAME, allowIncompleteName: false)
            ?.SceneObject;
    }

    public RacerModelControler Model { get; }

    /// <summary>Puts the driver into a car. Returns null if the game has no driver model.</summary>
    public static SeatedPilot? Seat(Actor actor, bool warnsWithoutSeat)
    {
        if (Resources.Load<SceneObject>(ANIMATED_PILOT_MODEL_RESOURCE_NAME) is not { } template)
            return null;
        Transform? seat = actor.BundleRoot.FindChildRecursively(PILOT_ROOT_PART_NAME, allowIncompleteName: false);
        if (seat is null && warnsWithoutSeat)
            Logger.LogWarning(nameof(RacerModelInitializer), $"Can't find root [{PILOT_ROOT_PART_NAME}] on actor {actor.Name}");
        SceneObject pilot = EngineObject.Clone(template, seat ?? actor.BundleRoot);
        pilot.Transform.LocalPosition = seat is null ? _tempAnimPilotLocation : Vector3.Zero;
        pilot.Transform.LocalRotation = Quaternion.Identity;
        pilot.SetLayerRecursively(actor.BundleRoot.SceneObject.Layer);
        return pilot.GetComponent<RacerModelControler>() is { } model ? new SeatedPilot(model) : null;
    }

    public void Destroy()
    {
        if (Model != null)
            EngineObject.Destroy(Model.SceneObject);
    }

    /// <summary>Changes the driver's helmet. The previous model is shown until the new one is loaded.</summary>
    /// <param name="worn">Called when loading has ended, even if it failed. Might not be called if the driver is destroyed.</param>
    public void SetHelmet(KivoHelmet helmet, Action? worn)
    {
        if (helmet.MeshBundlePath is { Length: > 0 })
            RoutineManager.Start(AsyncLoadHelmet(helmet, worn));
        else if (helmet.TexturePath is { Length: > 0 } && _helmetOrigin != null)
        {
            DestroyHelmetInstance();
            AttachHelmet(_helmetOrigin, helmet.TexturePath, worn);
        }
    }

    private IEnumerator AsyncLoadHelmet(KivoHelmet helmet, Action? callback)
    {
        _helmetBundleRef ??= new IAsyncRef();
        _helmetBundleRef.FilePath = helmet.MeshBundlePath;
        string requestedPath = _helmetBundleRef.FilePath;
        yield return _helmetBundleRef.LoadAsync();
        if (Model == null)
            yield break;
        if (_helmetBundleRef.FilePath != requestedPath || _helmetBundleRef.Asset is not SceneObject shape)
        {
            callback?.Invoke();
            yield break;
        }
        SceneObject instance = EngineObject.Clone(shape, Model.Transform);
        instance.SetLayerRecursively(Model.SceneObject.Layer);
        DestroyHelmetInstance();
        if (_helmetOrigin != null)
            _helmetOrigin.SetActive(false);
        _helmetInstance = instance;
        AttachHelmet(instance, helmet.TexturePath, callback);
    }

    private void AttachHelmet(SceneObject helmet, string texture, Action? worn)
    {
        helmet.SetActive(true);
        Model.SetHelmet(helmet);
        if (texture.Length > 0)
            Model.SetHelmetTexture(texture, worn);
        else
            worn?.Invoke();
    }

    private void DestroyHelmetInstance()
    {
        if (_helmetInstance != null)
            EngineObject.Destroy(_helmetInstance);
        _helmetInstance = null;
    }
}
